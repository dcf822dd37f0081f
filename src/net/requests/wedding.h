/*
 * Declares the wedding requests that other code can send. Times and dates are passed as strings
 * and handed on without being parsed, so a caller must supply them in the form that the message
 * expects.
 */
#pragma once
#include <string>

#include "net/messages/wedding.h"

// Weddings.
namespace NET::GAME_REQ {

void Request_WeddingGoRegistry(int state);
void Request_GetWeddingTimes();
void Request_ChooseWeddingTimes(const std::string& time);
void Request_GetMarriedRequest(int loverUid, const std::string& time);
// ANSWER is nested in its message struct and so can't be declared ahead; that is why this header
// includes the wedding messages.
void Request_GetMarriedAnswer(PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER answer, const std::string& date);
void Request_EnterMarriageDungeon();
void Request_GetWeddingInfo();
void Request_GetMarriageGift();
void Request_GetDivorce();
void Request_SendWeddingTrumpet();
void Request_SendWeddingInvitation();
void Request_GetLoverRanking();
void Request_SelectWeddingItem(int index);
void Request_GetWeddingCurrentIdentity();
void Request_SendBarrage(const std::string& barrage);
void Request_SendFirework(int index);

// --- nothing in the game calls this
void Request_SelectWeddingDefaultItem();

}  // namespace NET::GAME_REQ
