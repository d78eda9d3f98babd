#include "player/screens/ProfileInfoElementView.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "player/UserData.h"
#include "ui/BindingManager.h"
#include "ui/Sample.h"

static const Registered<ProfileInfoElementView> registered;
static const Registered<ProfileInfoListAdapter> registeredList;
static const Registered<ProfileInfoRows> registeredRows;
static const Sample<ProfileInfoElementView> sample([](auto& row) {
  static ProfileInfoElementViewModel top("Top score", "97%", "icon-trophy");
  row.SetItemData(&top, 0);
});

ProfileInfoElementViewModel::All ProfileInfoElementViewModel::StatisticsOf(const UserData& player) {
  All statistics;
  const auto add = [&](bool isKnown, std::string title, std::string value, const char* icon) {
    if (isKnown) statistics.push_back(std::make_shared<ProfileInfoElementViewModel>(std::move(title), std::move(value), icon));
  };
  const auto texts = ::GlobalNamingText::InUse();
  add(true, texts->QuenvillardSince(), player.FirstLogInDate().ToString("dd/MM/yyyy"), "icon-flower");
  add(player.BestChallengeScore() != 0, texts->BestRanking(), ToText(player.BestChallengeScore()), "icon-heart");
  add(player.AvergeChallengeScore() != 0, texts->AverageChallengeScore(), Format("{0}%", player.AvergeChallengeScore()), "icon-trophy");
  add(player.BestFashionChallengeRanking() > 0, texts->BestFashionChallengeRanking(), ToText(player.BestFashionChallengeRanking()),
      "icon-heart");
  add(player.BestMakeupChallengeRanking() > 0, texts->BestMakeupChallengeRanking(), ToText(player.BestMakeupChallengeRanking()),
      "icon-heart");
  add(true, texts->TopScore(), Format("{0}%", player.TopScore()), "icon-trophy");
  add(true, texts->NumberOfFashionChallenges(), ToText(player.JoinedFashionChallengeCount()), "icon-dress");
  add(true, texts->NumberOfMakeupChallenges(), ToText(player.JoinedMakeupChallengeCount()), "icon-trophy");
  return statistics;
}

void ProfileInfoElementView::ShowItem() {
  Follow<&ProfileInfoElementViewModel::Title>(Title);
  Follow<&ProfileInfoElementViewModel::Value>(Value);
  Follow<&ProfileInfoElementViewModel::IconName>(Icon);
}
