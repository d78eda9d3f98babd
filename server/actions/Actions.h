#pragma once
#include <string_view>

#include "server/Call.h"

struct World;

// Each action has a file of its own and a line in the table of Actions.cpp.
Answer RunAction(std::string_view name, const Call& call, World& world);

Answer PickBattleRecord(const Call& call, World& world);
Answer ReadCloudRecord(const Call& call, World& world);
Answer SignIn(const Call& call, World& world);  // of a game, which then speaks for its player
Answer SubmitBattle(const Call& call, World& world);
Answer SubmitProfilePicture(const Call& call, World& world);
Answer TellTime(const Call& call, World& world);
Answer UpdateCloudRecord(const Call& call, World& world);
Answer UpdateUserName(const Call& call, World& world);
Answer UploadSupportFile(const Call& call, World& world);

// AskContests.cpp has all that is asked about contests.
Answer GetActiveContests(const Call& call, World& world);
Answer GetUpcomingContests(const Call& call, World& world);
Answer GetVotingContests(const Call& call, World& world);
Answer GetSubmittedContests(const Call& call, World& world);
Answer GetFinishedContests(const Call& call, World& world);
Answer GetContestsByStatus(const Call& call, World& world);
Answer GetContest(const Call& call, World& world);
Answer GetContestRequirements(const Call& call, World& world);
Answer GetContestRecord(const Call& call, World& world);
Answer GetTopTen(const Call& call, World& world);
Answer SubmitContest(const Call& call, World& world);
Answer GetVoteOptions(const Call& call, World& world);
Answer Vote(const Call& call, World& world);

// AskAccounts.cpp has all that is about the players' accounts.
Answer EnterAsGuest(const Call& call, World& world);
Answer SignInPlayer(const Call& call, World& world);
Answer LinkEmail(const Call& call, World& world);
Answer SendCode(const Call& call, World& world);
Answer ChangePassword(const Call& call, World& world);
Answer FindProviders(const Call& call, World& world);
Answer ReloadPlayer(const Call& call, World& world);
Answer SignOutPlayer(const Call& call, World& world);
Answer DeletePlayer(const Call& call, World& world);
