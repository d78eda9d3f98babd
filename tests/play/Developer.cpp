#include "tests/play/Developer.h"

#include <gtest/gtest.h>

#include "challenges/CareerService.h"
#include "data/db/Career.h"
#include "events/stickers/StickersService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/LevelService.h"
#include "startup/NewProducts.h"

// A stage of her career on each day, new clothes, a cloth for the sample book, cards and spins.
void Developer::PlayForDays(int days) {
  UserDataService& player = *Service<UserDataService>().Get();
  const auto stages = Service<CareerService>()->GetCareerList();
  for (int day = 0; day < days; ++day) {
    const auto& stage = stages.at(std::size_t(day));
    stage->CareerInfo()->WearIdList = player.UserData->EquippedProducts;
    Service<CareerService>()->CompleteCareer(*stage);
    UpdateNewTagsProducts(day);
    const auto news = Service<UserPreferenceService>()->GetList(UserPreferenceTag::NewProducts);
    player.AddToOwnedItem({news.end() - 3, news.end()});
    player.EarnCurrency(CurrencyType::CURRENCY_COIN, 700, TransactionPlace::CareerResult);
    player.AddToCollectionCardCount(1 + day % 3, 1);
    player.AddToSpinWheelCount(1 + day % 3, 1);
    Service<StickersService>()->GiveSticker(Service<StickersService>()->GenerateRandomSticker(1));
    Service<LevelService>()->AddXP(60);
  }
  player.UserData->SetFirstLogInDate(TimeManager::Instance()->CurrentTime().AddDays(-days));
  player.UserData->SetTotalDailyLoginDay(days);
  player.UserData->SetContinuousDailyLoginDay(days % 7);
}

void Developer::Press(const std::string& name, const std::string& input) {
  ASSERT_TRUE(Opens<DebugView>()) << "before " << name;
  do UIViewController::Instance().CloseAllView<IPopupView>(), Rest(.1f);
  while (UIViewController::Instance().GetView<IPopupView>());  // one that has waited comes next
  linesBefore_ = Shown<DebugView>()->ViewModel().Logs().size();
  LoopListView& commands = *Shown<DebugView>()->ButtonListView;
  commands.MoveTo(next_);
  const auto row = commands.ShownForIndex(next_++);
  ASSERT_TRUE(row) << name;
  DebugBtn& command = dynamic_cast<DebugBtn&>(*row);
  button_ = command.Btn;
  EXPECT_EQ(Label(), name);
  command.Input->SetValue(input);
  button_->Click();
  Rest(.2f);
}

void Developer::Enter(const std::string& number) {
  DebugView& workbench = *Shown<DebugView>();
  EXPECT_TRUE(workbench.CheatPanel->ActiveSelf());
  workbench.CheatInput->SetValue(number);
  workbench.InputApplyBtn->Click();
  EXPECT_FALSE(workbench.CheatPanel->ActiveSelf());
}

bool Developer::Reads(const std::string& words) {
  return WaitUntil([&] {
    const auto& lines = Shown<DebugView>()->ViewModel().Logs();
    for (std::size_t i = linesBefore_; i < lines.size(); ++i)
      if (lines[i]->Text.find(words) != std::string::npos) return true;
    return false;
  });
}
