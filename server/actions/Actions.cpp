#include "server/actions/Actions.h"

#include "messages/Battles.h"
#include "messages/Cloud.h"
#include "messages/Contests.h"
#include "messages/PlayerAccount.h"
#include "messages/Profile.h"
#include "messages/Support.h"
#include "server/GameServer.h"
#include "server/Tokens.h"

namespace {

enum class For { Everybody, SignedIn };

struct Action {
  std::string_view name;
  For whom;
  Answer (*run)(const Call& call, World& world);
};

constexpr Action Actions[] = {
    {"time", For::Everybody, TellTime},
    {SignInRequest::Action, For::Everybody, SignIn},
    {SupportFileRequest::Action, For::Everybody, UploadSupportFile},  // who can't sign in needs support most
    {CloudReadRequest::Action, For::SignedIn, ReadCloudRecord},
    {CloudUpdateRequest::Action, For::SignedIn, UpdateCloudRecord},
    {ProfilePictureRequest::Action, For::SignedIn, SubmitProfilePicture},
    {UserNameRequest::Action, For::SignedIn, UpdateUserName},
    {ActiveContestsRequest::Action, For::SignedIn, GetActiveContests},
    {UpcomingContestsRequest::Action, For::SignedIn, GetUpcomingContests},
    {VotingContestsRequest::Action, For::SignedIn, GetVotingContests},
    {SubmittedContestsRequest::Action, For::SignedIn, GetSubmittedContests},
    {FinishedContestsRequest::Action, For::SignedIn, GetFinishedContests},
    {ContestsByStatusRequest::Action, For::SignedIn, GetContestsByStatus},
    {ContestRequest::Action, For::SignedIn, GetContest},
    {ContestRequirementsRequest::Action, For::SignedIn, GetContestRequirements},
    {ContestRecordRequest::Action, For::SignedIn, GetContestRecord},
    {TopTenRequest::Action, For::SignedIn, GetTopTen},
    {SubmitContestRequest::Action, For::SignedIn, SubmitContest},
    {VoteOptionsRequest::Action, For::SignedIn, GetVoteOptions},
    {VoteRequest::Action, For::SignedIn, Vote},
    {PickBattleRequest::Action, For::SignedIn, PickBattleRecord},
    {SubmitBattleRequest::Action, For::SignedIn, SubmitBattle},
    {AccountActions::EnterAsGuest, For::SignedIn, EnterAsGuest},
    {AccountActions::SignIn, For::SignedIn, SignInPlayer},
    {AccountActions::Link, For::SignedIn, LinkEmail},
    {AccountActions::SendCode, For::SignedIn, SendCode},
    {AccountActions::ChangePassword, For::SignedIn, ChangePassword},
    {AccountActions::FindProviders, For::SignedIn, FindProviders},
    {AccountActions::Reload, For::SignedIn, ReloadPlayer},
    {AccountActions::SignOut, For::SignedIn, SignOutPlayer},
    {AccountActions::Delete, For::SignedIn, DeletePlayer},
};

}  // namespace

Answer RunAction(std::string_view name, const Call& call, World& world) {
  for (const Action& action : Actions) {
    if (action.name != name) continue;
    if (action.whom == For::SignedIn && AccountOf(world.Memory, call.Header("Authorization")).empty())
      return ErrorAnswer(401, "sign in first");
    return action.run(call, world);
  }
  return ErrorAnswer(404, "no such action");
}
