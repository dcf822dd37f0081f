#pragma once

// A desktop can't pay. For the practice world this puts in a channel whose payment moves no money: it asks the practice
// server for an order, and reports that as paid. Call it before the game starts.
void UsePracticePay();
