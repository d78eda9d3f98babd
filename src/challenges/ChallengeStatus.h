#pragma once

// How far the player has come with a career stage, a request or a battle.
enum class ChallengeStatus { LOCK, READY, STARTED, SUBMITED, COMPLETED, REDO };

using BattleStatus = ChallengeStatus;
using CareerStatus = ChallengeStatus;
using RequestStatus = ChallengeStatus;
