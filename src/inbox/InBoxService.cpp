#include "inbox/InBoxService.h"

#include <algorithm>

#include "base/Format.h"
#include "contest/ContestService.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/InboxMsgTag.h"
#include "data/LocalizationService.h"
#include "data/db/Contest.h"
#include "data/db/InboxMsg.h"
#include "data/localization/Career.h"
#include "engine/loop/MainThread.h"
#include "inbox/NewsletterPopupView.h"
#include "inbox/PolljoyService.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "ui/MainUIAtlas.h"
#include "ui/UIViewController.h"

namespace {

constexpr int ChallengesToWelcome = 3;
constexpr std::size_t MostContestsAtOnce = 1000;

using Message = InBoxService::Message;

Message NewMessage(std::string id, InBoxObjectType type, std::string title, std::string shortDescription) {
  auto message = std::make_shared<InBoxObject>();
  message->Id = std::move(id);
  message->InBoxObjectType = type;
  message->TitleSprite = InBoxService::GetInBoxIcon(type);
  message->Title = std::move(title);
  message->ShortDescription = std::move(shortDescription);
  return message;
}

// Deleted ones too.
bool IsKnown(const std::string& id) {
  const auto player = Service<UserDataService>().Get();
  const auto& inbox = player->UserData->InBoxObjectList;
  return player->IsClosedInBoxId(id) || std::ranges::find(inbox, id, &InBoxObject::Id) != inbox.end();
}

void Add(const std::vector<Message>& messages) {
  if (!messages.empty()) Service<UserDataService>()->UpdateInBoxObject(messages);
}

// "12.9" are 12.
int AmountOf(const std::string& text) {
  const auto amount = ParseInt(text.substr(0, text.find('.')));
  if (!text.empty() && (!amount || *amount < 0)) LogWarning("This is no amount: " + text);
  return std::max(0, amount.value_or(0));
}

Message LetterOf(const Tovani::KIV::DB::InboxMsg& row) {
  const auto letter = NewMessage(std::string(InboxMsgTag::InboxMsgWelcome), InBoxObjectType::NEWSLETTER, row.Title(), row.Text());
  letter->FullDescription = row.Text();
  letter->DescriptionImage = row.HasImage ? row.ImagePath() : "";
  letter->ButtonText = row.ButtonText();
  letter->RewardCoin = row.FinalRewardCoin(), letter->RewardGem = row.FinalRewardGem(), letter->RewardTicket = row.FinalRewardTicket();
  return letter;
}

// In the language that the game speaks now, if the message is its own.
std::string TitleOf(const InBoxObject& message) {
  if (message.InBoxObjectType == InBoxObjectType::CHALLENGE_RESULT) return GlobalNamingText::InUse()->ChallengeResult();
  const auto row = message.Id == InboxMsgTag::InboxMsgWelcome ? Service<AppDataService>()->GetInboxMsg(message.Id) : nullptr;
  return row ? row->Title() : message.Title;
}

// She may have got her letters where the game spoke another language: on another device, or here before she signed out.
void SpeakAsTheGame() {
  const auto isForeign = [](const Message& message) { return message->Title != TitleOf(*message); };
  if (std::ranges::any_of(Player().InBoxObjectList, isForeign)) InBoxService::RenewTexts();
}

}  // namespace

std::string InBoxService::GetInBoxIcon(InBoxObjectType type) {
  switch (type) {
    case InBoxObjectType::NONE: return "";
    case InBoxObjectType::DAILY_REWARD: return std::string(MainUIAtlas::Coins);
    default: return std::string(MainUIAtlas::Challenges);
  }
}

InBoxService::Message InBoxService::WelcomeLetter() {
  const auto row = Service<AppDataService>()->GetInboxMsg(InboxMsgTag::InboxMsgWelcome);
  return row ? LetterOf(*row) : nullptr;
}

void InBoxService::Init() {
  Platform::Instance().PushMessages->Subscribe("mubaZerk", [](const PushMessages::Message& sent) {
    MainThread::Post([sent] { OnMessageReceived(sent); });
  });
}

void InBoxService::GetResults() {
  Safely("the results of contests", AskForContestResults);
  Safely("the results of careers", AddCareerResults);
}

void InBoxService::GetInBoxList() {
  Safely("the inbox in the language of this device", SpeakAsTheGame);
  GetResults();
  Safely("the letter of welcome", AddWelcome);
  if (!std::exchange(isLoadingPolljoy_, true)) FetchPolls();
}

// Push messages

// While the game starts anew there is no player. She is sent it again when she is back.
void InBoxService::OnMessageReceived(const PushMessages::Message& sent) {
  if (!Service<UserDataService>() || !sent.Data.contains("TYPE") || IsKnown(sent.Id)) return;
  if (const auto message = CreateInBoxObject(sent)) Add({message});
}

Message InBoxService::CreateInBoxObject(const PushMessages::Message& sent) {
  const auto text = [&](const char* key) {
    const auto found = sent.Data.find(key);
    return found == sent.Data.end() ? "" : found->second;
  };
  const auto number = ParseInt(text("TYPE"));
  const auto type = number ? InBoxObjectType(*number) : Parse<InBoxObjectType>(text("TYPE"));
  if (type != InBoxObjectType::NEWSLETTER && type != InBoxObjectType::GIVE_AWAY)
    return LogWarning("Not support InBoxType: " + text("TYPE")), nullptr;
  const auto message = NewMessage(sent.Id, *type, text("TITLE"), text("SHORT_DESCRIPTION"));
  message->RewardCoin = AmountOf(text("COIN")), message->RewardGem = AmountOf(text("GEM")),
  message->RewardTicket = AmountOf(text("TICKET"));
  if (type == InBoxObjectType::GIVE_AWAY) return message->RewardProduct = AmountOf(text("PRODUCT_ID")), message;
  message->DescriptionImage = text("DESCRIPTION_IMAGE");
  message->FullDescription = text("FULLDESCRIPTION");
  message->ButtonText = text("BUTTON_TEXT");
  return message;
}

// Results

void InBoxService::AddCareerResults() {
  const DateTime now = TimeManager::Instance()->CurrentTime();
  std::vector<Message> results;
  for (const auto& career : Player().CareerInfoList) {
    const bool isOut = (career->Status == CareerStatus::SUBMITED || career->Status == CareerStatus::COMPLETED) && career->ResultDate <= now;
    const bool isPlayedAgain = career->Score > 0 && career->Status == CareerStatus::SUBMITED;  // its first letter is known
    const std::string id = Format("Career_{0}{1}", career->CareerId, isPlayedAgain ? Format("_{0}", career->ResultDate.UnixSeconds()) : "");
    if (!isOut || IsKnown(id)) continue;
    const auto texts = Service<LocalizationService>()->GetCareerById(career->CareerId);
    if (!texts) continue;
    const auto result =
        NewMessage(id, InBoxObjectType::CHALLENGE_RESULT, GlobalNamingText::InUse()->ChallengeResult(), texts->Title.value_or(""));
    result->CareerId = career->CareerId;
    result->IsRead = career->Status == CareerStatus::COMPLETED;
    results.push_back(result);
  }
  Add(results);
}

int InBoxService::RenewTexts() {
  const std::vector<Message> inbox = Player().InBoxObjectList;
  for (const auto& message : inbox) {
    const auto career = message->CareerId > 0 ? Service<LocalizationService>()->GetCareerById(message->CareerId) : nullptr;
    const auto letter = message->Id == InboxMsgTag::InboxMsgWelcome ? WelcomeLetter() : nullptr;
    message->Title = TitleOf(*message);
    if (career) message->ShortDescription = career->Title.value_or("");
    if (!letter) continue;
    message->ButtonText = letter->ButtonText;
    message->ShortDescription = message->FullDescription = letter->FullDescription;
  }
  Add(inbox);
  if (const auto contests = Service<ContestService>().Get()) contests->ForgetTitles();
  return int(inbox.size());
}

namespace {

std::string ContestResultId(int contestId) { return Format("Contest_{0}", contestId); }

// The game server may have been asked twice.
void AddContestResult(const Tovani::KIV::DB::Contest& contest, const ContestEntityInfo& record) {
  const auto player = Service<UserDataService>().Get();
  const auto entry = player ? player->GetContestEntityInfo(contest.ContestId) : nullptr;
  if (!entry || IsKnown(ContestResultId(contest.ContestId))) return;
  entry->rank = record.rank, entry->score = record.score, entry->total_user_count = record.total_user_count;
  player->UpdateContestEntityInfo(entry);
  const auto result = NewMessage(ContestResultId(contest.ContestId), InBoxObjectType::CHALLENGE_RESULT,
                                 GlobalNamingText::InUse()->ChallengeResult(), contest.Title.value_or(""));
  result->ContestEntityInfo = entry;
  Add({result});
}

// After a change of the language. Those who have played for years have entered hundreds, which are saved together.
void Rename(const ContestService::Contests& contests) {
  const auto player = Service<UserDataService>().Get();
  bool isRenamed = false;
  for (const auto& contest : contests) {
    const auto entry = player && contest->Title ? player->GetContestEntityInfo(contest->ContestId) : nullptr;
    if (!entry || std::exchange(entry->contest_name, *contest->Title) == *contest->Title) continue;
    isRenamed = true;
    const auto& inbox = player->UserData->InBoxObjectList;
    const auto letter = std::ranges::find(inbox, ContestResultId(contest->ContestId), &InBoxObject::Id);
    if (letter != inbox.end()) (*letter)->ShortDescription = *contest->Title, (*letter)->ContestEntityInfo = entry;
  }
  if (!isRenamed) return;
  player->UserData->SaveList<&UserData::ContestEntityInfoList>();
  player->UserData->SaveList<&UserData::InBoxObjectList>();
}

void KeepContests(const ContestService::Contests& contests) {
  for (const auto& contest : contests) Service<ContestService>()->AddContest(contest);
  Rename(contests);
  if (!contests.empty()) Service<ContestService>()->SaveContestDic();
}

void TakeFinishedContests(const ContestService::Contests& contests) {
  KeepContests(contests);
  for (const auto& contest : contests) {
    const auto take = [contest](const std::shared_ptr<ContestEntityInfo>& record) { if (record) AddContestResult(*contest, *record); };
    Service<ContestService>()->ActionGetRecord(contest->ContestId, take);
  }
}

}  // namespace

// Contests that the game no longer knows, or not by name, are fetched for the results that speak of them.
void InBoxService::AskForContestResults() {
  const auto contests = Service<ContestService>().Get();
  std::vector<int> awaited, unknown;
  ContestService::Contests known;
  for (const auto& entry : Player().ContestEntityInfoList) {
    if (entry->submitted_count < 1) continue;
    if (!entry->rewarded && !IsKnown(ContestResultId(entry->contest_id))) awaited.push_back(entry->contest_id);
    const auto contest = contests->ContestDic().find(entry->contest_id);
    if (contest == contests->ContestDic().end() || !contest->second->Title) unknown.push_back(entry->contest_id);
    else known.push_back(contest->second);
  }
  Rename(known);
  if (!awaited.empty()) contests->ActionGetContestListByStatus(ContestStatus::FINISHED, awaited, TakeFinishedContests);
  for (std::size_t i = 0; i < unknown.size(); i += MostContestsAtOnce) {
    const std::vector<int> some(unknown.begin() + i, unknown.begin() + std::min(i + MostContestsAtOnce, unknown.size()));
    contests->ActionGetSubmittedContests(some, KeepContests);
  }
}

// The House writes once, to those who have come to stay.
void InBoxService::AddWelcome() {
  const auto player = Service<UserDataService>().Get();
  const std::string tag(InboxMsgTag::InboxMsgWelcome);
  if (player->SubmittedChallengeCount() < ChallengesToWelcome || player->ContainFirstStat(tag)) return;
  const auto row = Service<AppDataService>()->GetInboxMsg(tag);
  const auto letter = row ? LetterOf(*row) : nullptr;
  player->LogFirstStat(tag);
  if (!letter) return;
  if (row->KeepInInbox) Add({letter});
  if (!row->AutoShow) return;
  UIViewController::Instance().LoadView<NewsletterPopupView>([=](auto&, auto& popup) {
    popup.Init(letter);
    if (!row->KeepInInbox) popup.OnClosed += [player, letter] { player->RemoveInBoxObject(*letter); };
  });
}

// Questions

void InBoxService::FetchPolls() {
  Service<PolljoyService>()->GetPoll(Weakly(this, [this](bool success, const std::vector<InBoxPoll>& polls) {
    isLoadingPolljoy_ = false;
    if (success) TakePolls(polls);
  }));
}

// Those that nobody asks any more go. A gift is there until it is taken.
void InBoxService::TakePolls(const std::vector<InBoxPoll>& polls) {
  std::set<std::string> open;
  for (const auto& message : Player().InBoxObjectList)
    if (message->Poll && PolljoyService::IsGift(*message->Poll)) open.insert(message->Poll->PollId);
  std::vector<Message> messages;
  for (const InBoxPoll& poll : polls) {
    const auto message = NewMessage("Poll_" + poll.PollId, InBoxObjectType::NEWSLETTER, poll.PollText, "");
    if (Service<UserDataService>()->IsClosedInBoxId(message->Id)) continue;
    open.insert(poll.PollId);
    message->Poll = std::make_shared<InBoxPoll>(poll);
    if (!IsKnown(message->Id)) messages.push_back(message);
  }
  Service<UserDataService>()->KeepInBoxPolls(open);
  Add(messages);
}
