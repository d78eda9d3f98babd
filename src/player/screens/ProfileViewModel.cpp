#include <algorithm>

#include "base/Format.h"
#include "core/extensions/StringExtensions.h"
#include "data/GlobalNamingText.h"
#include "player/UserDataService.h"
#include "player/screens/NetworkErrorPopup.h"
#include "player/screens/ProfileView.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"

namespace {

bool IsShown(const CareerInfo& career, ProfileResultTag tag) {
  const bool isSubmitted = career.Status == CareerStatus::SUBMITED || career.Status == CareerStatus::COMPLETED;
  return isSubmitted && !career.ImagePath.empty() && (tag == ProfileResultTag::ALL || tag == ProfileResultTag::Fashion);
}

bool IsShown(const ContestEntityInfo& contest, ProfileResultTag tag) {
  if (contest.record_id < 1 || contest.image_path.empty()) return false;
  const int rank = StringExtensions::IntParseFast(contest.rank);
  switch (tag) {
    case ProfileResultTag::ALL: return true;
    case ProfileResultTag::Fashion: return contest.IsFashionContest() || contest.IsDailyContest();
    case ProfileResultTag::Makeup: return contest.IsMakeupContest();
    case ProfileResultTag::Top10: return rank >= 1 && rank <= 10;
  }
  return false;
}

}  // namespace

void ProfileViewModel::OnViewShowed() {
  UpdateStatistics();
  Follow<&UserData::InBoxObjectList>(Player(), [this] { UpdateInBoxList(); });
  Follow<&UserData::DisplayName>(Player(), [this] { OnPropertyChanged<&ProfileViewModel::DisplayName>(); });
}

void ProfileViewModel::UpdateStatistics() {
  statistics_ = ProfileInfoElementViewModel::StatisticsOf(Player());
  OnPropertyChanged<&ProfileViewModel::ProfileInfoVMList>();
}

// The inbox

void ProfileViewModel::UpdateInBoxList() {
  messages_ = InBoxElementViewModel::All();
  OnPropertyChanged<&ProfileViewModel::InBoxVMList>();
  OnPropertyChanged<&ProfileViewModel::UnreadCount>();
}

int ProfileViewModel::UnreadCount() const {
  return int(std::ranges::count_if(messages_, [](const auto& message) { return !message->IsRead(); }));
}

// The looks

void ProfileViewModel::ShowResults(ProfileResultTag tag) {
  shown_ = tag;
  results_.clear();
  for (const auto& career : Player().CareerInfoList)
    if (career && IsShown(*career, tag)) results_.push_back(std::make_shared<ProfileResultElementViewModel>(career));
  for (const auto& contest : Player().ContestEntityInfoList)
    if (contest && IsShown(*contest, tag)) results_.push_back(std::make_shared<ProfileResultElementViewModel>(contest));
  std::ranges::stable_sort(results_, std::ranges::greater(), [](const auto& result) { return result->CompleteDateTime; });
  OnPropertyChanged<&ProfileViewModel::ProfileResultVMList>();
  OnPropertyChanged<&ProfileViewModel::NoEntriesText>();
}

std::string ProfileViewModel::NoEntriesText() const {
  if (!results_.empty()) return "";
  const auto texts = GlobalNamingText();
  if (shown_ == ProfileResultTag::Fashion) return texts->NoFashionChallengeEntries();
  return shown_ == ProfileResultTag::Makeup ? texts->NoMakeupChallengeEntries() : texts->NoChallengeEntries();
}

// The name

std::string ProfileViewModel::DisplayName() const { return Player().DisplayName(); }

// What the server has taken is her name, though the profile may be closed by then.
void ProfileViewModel::Rename(std::string name) {
  std::erase(name, ' ');
  if (name.empty()) return OnPropertyChanged<&ProfileViewModel::DisplayName>();
  ShowLoadingIcon();
  const auto player = UserDataService().get();
  const std::function<void(bool)> tell = Weakly(this, [this](bool isAccepted) { TellRenamed(isAccepted); });
  player->ActionUpdateUserName(name, Weakly(player, [=](bool isAccepted) {
    if (isAccepted) player->LogFirstStat("Finished_Profile_Edit_name_Tutorial"), player->SetDisplayName(name);
    tell(isAccepted);
  }));
}

void ProfileViewModel::TellRenamed(bool isAccepted) {
  CloseLoadingIcon();
  if (isAccepted) SoundManager::Instance()->Play(SoundTag::NameChanged, true);
  else NetworkErrorPopup::Show();
}
