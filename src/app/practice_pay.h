#pragma once

// A desktop has no payment. For the practice world this installs a channel whose payment moves no money: it requests an
// order from the practice server, and reports that as paid. Call it before the game starts.
void UsePracticePay();
