#include "startup/LevelProductViews.h"

#include <algorithm>

#include "base/Needed.h"
#include "data/GlobalNamingText.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "startup/LevelService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<LevelUpProductElementView> registeredElement;
static const Registered<LevelUpProductElementListAdapter> registeredList;
static const Registered<LevelUpProductView> registeredGifts;
static const Registered<LevelInfoPopupView> registeredInfo;
static const Sample<LevelUpProductView> gifts([](auto& popup) {
  popup.ViewModel().Init(Service<LevelService>()->GetLevel(1)->Products());
});
static const Sample<LevelInfoPopupView> info([](auto& popup) { popup.ViewModel().Init(Service<LevelService>()->CurrentLevel()); });

void LevelUpProductElementView::ShowItem() {
  Name->SetText(ViewModel().Product->LocaleName());
  LoadingIcon->SetActive(true);
  CustomBinding<RawImage>::OnValueChanged(*Icon, ViewModel().Product->Thumbnail(), [this] { LoadingIcon->SetActive(false); });
}

LevelUpProductElementListAdapter::Items LevelUpProductElementListAdapter::Of(
    const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products) {
  Items tiles;
  for (const auto& product : products) tiles.push_back(std::make_shared<LevelUpProductElementViewModel>(product));
  return tiles;
}

void LevelUpProductViewModel::Init(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& gifts) {
  SoundManager::Instance()->Play(SoundTag::LevelUpReward);
  products_ = LevelUpProductElementListAdapter::Of(gifts);
}

// Several levels at once bring several rows. Where there are more than two, half of the third one shows that they go on.
void LevelUpProductView::MakeRoom() {
  constexpr int InRow = 2;
  constexpr float MostRows = 2.5f;
  const auto room = LevelUpProductElementListAdapter->Owner().Get<LayoutElement>();
  const int rows = (int(ViewModel().LevelUpProductVMList().size()) + InRow - 1) / InRow;
  room->PreferredHeight *= std::clamp(float(rows), 1.f, MostRows);
}

void LevelUpProductView::FinishInit() {
  MakeRoom();
  Follow<&LevelUpProductViewModel::LevelUpProductVMList>(LevelUpProductElementListAdapter);
  OnTap<&LevelUpProductView::Btn>([this] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    UIViewController::Instance().CloseView(&ViewModel(), true);
  });
}

void LevelInfoPopupViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Level> targetLevel) {
  TargetLevel = std::move(targetLevel);
  if (Service<LevelService>()->IsLastLevel()) return;
  auto gifts = TargetLevel->NextLevelProducts();
  std::erase_if(gifts, [](const auto& gift) { return gift->IsOwned(); });
  products_ = LevelUpProductElementListAdapter::Of(gifts);
}

void LevelInfoPopupView::FinishInit() {
  LevelText->SetText(Format("{0} {1}", GlobalNamingText()->Level(), Needed(ViewModel().TargetLevel).LevelId));
  ShowProgress();
  NextLevelUnlockText->Owner().SetActive(!ViewModel().LevelUpProductVMList().empty());
  LevelUpProductElementListAdapter->Owner().SetActive(!ViewModel().LevelUpProductVMList().empty());
  Follow<&LevelInfoPopupViewModel::LevelUpProductVMList>(LevelUpProductElementListAdapter);
  OnTap<&LevelInfoPopupView::Btn>([this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
}

void LevelInfoPopupView::ShowProgress() {
  const auto levels = Service<LevelService>().Get();
  const int required = ViewModel().TargetLevel->RequireXp, xp = levels->UserXP() - ViewModel().TargetLevel->TotalXp;
  LevelBar->SetMaxValue(float(required));
  LevelBar->SetValue(float(levels->IsLastLevel() ? required : xp));
  XP->SetText(levels->IsLastLevel() ? "MAX" : Format("{0} / {1}", xp, required));
}
