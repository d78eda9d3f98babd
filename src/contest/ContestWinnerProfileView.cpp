#include "contest/ContestWinnerProfileView.h"

#include "base/Needed.h"
#include "core/extensions/ImageExtensions.h"
#include "data/db/Level.h"
#include "shell/ServiceManager.h"
#include "startup/LevelService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<ContestWinnerProfileView> registered;
static const Sample<ContestWinnerProfileView> sample([](auto& view) {
  const auto winner = std::make_shared<UserData>("sample");
  winner->SetDisplayName("Odalys");
  winner->SetFirstLogInDate(DateTime::Of(2026, 3, 5));
  winner->SetUserLevel(3);
  winner->SetUserXP(350);
  winner->SetBestChallengeScore(4);
  winner->SetTopScore(97);
  winner->SetJoinedFashionChallengeCount(14);
  view.ViewModel().Init(winner);
});

void ContestWinnerProfileView::FinishInit() {
  OnTap<&ContestWinnerProfileView::CloseBtn>([this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
  const UserData& winner = Needed(ViewModel().WinnerUserData());
  DisplayName->SetText(winner.DisplayName());
  ProfileInfoList->ShowItems(ProfileInfoElementViewModel::StatisticsOf(winner));
  RawImageBindAction().OnValueChanged(*PlayerIcon, winner.Icon(), [this] {
    ImageExtensions::Fill(*PlayerIcon);
    PlayerDefaultIcon->SetActive(!PlayerIcon->Texture);
  });
  if (const auto level = Service<LevelService>()->GetLevel(winner.UserLevel())) {
    LevelText->SetText(ToText(level->LevelId));
    LevelBar->SetProgress(winner.UserXP() - level->TotalXp, level->RequireXp);
  }
}
