#include "startup/LevelUpView.h"

#include <algorithm>

#include "base/Needed.h"
#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Level.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/CurrencyTool.h"
#include "rewards/PayOut.h"
#include "rewards/TicketLimit.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "startup/Entrance.h"
#include "startup/LevelProductViews.h"
#include "startup/LevelService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<LevelUpElementView> registeredElement;
static const Registered<LevelUpElementListAdapter> registeredList;
static const Registered<LevelUpView> registered;
static const Sample<LevelUpView> sample([](auto& view) { view.ViewModel().Init(Service<LevelService>()->GetLevel(13)); });

// Nobody waits for a picture in the middle of a celebration.
static const At<GameMoment::GameBegins> ahead([] {
  ResourcesManager::Instance()->Load(Service<LevelService>()->CurrentLevel()->ImagePath(), ResourcesManager::OnLoaded([](bool) {}));
});

void LevelUpElementView::ShowItem() {
  const LevelUpElementViewModel& row = ViewModel();
  CustomBinding<Image>::OnValueChanged(*Icon, row.IconPath, nullptr);
  Icon->Color = row.Color32;
  Msg->SetText(row.Msg);
  From->SetText(ToText(row.From));
  To->SetText(ToText(row.From));
  GameManager::Instance()->Delay(0.4f * float(VMIndex + 1), Weakly(this, [this, from = row.From, to = row.To] {
    Tween::To(this, [from] { return from; }, [this](int shown) { To->SetText(ToText(shown)); }, to, 0.4f);
  }));
}

void LevelUpViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Level> newLevel, int levelCount) {
  NewLevel = std::move(newLevel);
  const auto levels = Service<LevelService>()->UpTo(*NewLevel, levelCount);
  for (const auto& level : levels) {
    EventController::Instance().ReachLevel(level->LevelId);
    if (Player().UserLevel() <= 10) UserDataService()->LogFirstStat(Format("LevelFunnel_{0}", level->LevelId));
  }
  SoundManager::Instance()->Play(SoundTag::LevelUp);
  if (const auto gifts = LevelService::GiftsOf(levels); !gifts.empty())
    UIViewController::Instance().LoadView<LevelUpProductView>([gifts](auto&, auto& popup) { popup.Init(gifts); });

  const auto texts = GlobalNamingText();
  const UserData& player = Player();
  AddRow("profile", texts->Level(), NewLevel->LevelId - levelCount, levelCount, {0.72f, 0.72f, 0.72f, 1});
  for (const RewardData& reward : WithinLimit(LevelService::RewardsOf(levels), TransactionPlace::LevelUp)) {
    if (reward.RewardType == RewardType::Coin) AddReward(reward, player.Coin(), texts->Coins());
    if (reward.RewardType == RewardType::Gem) AddReward(reward, player.Gem(), texts->Gems());
    if (reward.RewardType == RewardType::Ticket) AddReward(reward, player.Ticket(), texts->Tickets());
  }
  Service<LevelService>()->NoteCelebrated(levelCount);
  PayOutPayment(LevelService::Payment, true);
}

void LevelUpViewModel::AddRow(std::string icon, std::string msg, int from, int gain, Color color) {
  const auto row = std::make_shared<LevelUpElementViewModel>();
  row->IconPath = std::move(icon);
  row->Msg = std::move(msg);
  row->From = from;
  row->To = from + gain;
  row->Color32 = color;
  rows_.push_back(row);
}

void LevelUpViewModel::AddReward(const RewardData& reward, int held, std::string name) {
  AddRow(std::string(CurrencyTool::GetCurrencyIcon(CurrencyType(reward.RewardType))), std::move(name), held, reward.Amount);
}

void LevelUpView::FinishInit() {
  Title->SetText(Needed(ViewModel().NewLevel).LevelUpMessage());
  ImageExtensions::Fill(*Icon, 0);
  CustomBinding<RawImage>::OnValueChanged(*Icon, ViewModel().NewLevel->ImagePath(), nullptr);
  Follow<&LevelUpViewModel::LevelUpVMList>(LevelUpElementListAdapter);
  OnTap<&LevelUpView::Btn>([this] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    UIViewController::Instance().CloseView(&ViewModel(), true);
  });
}
