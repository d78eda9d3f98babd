#include "events/ladder/LadderElementView.h"

#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Template.h"
#include "engine/ui/Theme.h"
#include "events/ladder/LadderMessages.h"
#include "rewards/RewardHeap.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/After.h"
#include "ui/UIViewController.h"

namespace {

constexpr float FrontScale = 1.045f, SecondsBetweenRewards = 0.2f;
constexpr float FlyFrom = 80, FlyTo = 130, FlySeconds = 0.8f;

}  // namespace

void LadderElementView::Init(LadderView& screen, int level) {
  screen_ = &screen;
  contents_ = GetLadder().LeftOf(level);
  const bool showsId = GameManager::DebugMode && First().Reward.RewardType == RewardType::Product;
  LevelText->SetText(showsId ? Format("Lv:{0} p:{1}", level, First().Reward.Amount) : ToText(level));
  OnTap<&LadderElementView::ClaimBtn>([this] { OnClaimBtnClicked(); });
  TickImage->SetActive(false);
  ShowRewards();
  UpdateUI();
}

void LadderElementView::ShowRewards() {
  for (const auto& place : ItemsListContainer->Children()) place->SetActive(false);
  for (std::size_t i = 0; i < contents_.size(); ++i)
    if (Object* place = ItemsListContainer->FindChild(ToText(i + 1))) {
      place->SetActive(true);
      ShowRewardHeap(contents_[i].Reward, place->GetInChildren<Image>(), place->GetInChildren<::Text>());
    }
}

void LadderElementView::UpdateUI() {
  const bool isNext = GetLadder().IsLastContentClaimed(First()), canClaim = GetLadder().CanClaim(First());
  LockIcon->SetActive(!isNext);
  Front->SetActive(isNext);
  const float scale = isNext ? FrontScale : 1;
  Owner().SetLocalScale({scale, scale, 1});
  const auto texts = GlobalNamingText::InUse();
  ShowFace(canClaim ? Face{"primary", texts->Claim()} : First().IsFree() ? Face{"disabled", texts->Free()} : ClosedFace());
}

void LadderElementView::ShowFace(const Face& face) {
  ButtonStyle style = Theme::Instance().Button(face.style);
  style.height = 0;  // as in the layout
  ClaimBtn->SetStyle(style);
  ClaimBtn->SetLabel(face.text);
}

void LadderElementView::OnClaimBtnClicked() {
  if (screen_->IsMoving()) return;
  if (!GetLadder().IsLastContentClaimed(First())) return EndlessTreasureAlertView::Show(Owner());
  if (IsResting()) return;
  if (GetLadder().CanClaim(First())) return ClaimReward();
  if (First().IsFree()) return;
  screen_->Open(First(), Weakly(this, [this] { UpdateUI(); }));
}

void LadderElementView::ClaimReward() {
  if (!screen_->ViewModel().Ladder->EarnReward(First().Level)) return;
  TickImage->SetActive(true);
  ClaimBtn->Owner().SetActive(false);
  SoundManager::Instance()->Play(SoundTag::LevelUpReward, true);
  float seconds = 0;
  for (const auto& place : ItemsListContainer->Children())
    if (place->ActiveSelf()) After(this, seconds += SecondsBetweenRewards, [this, reward = Ref<Object>(place.get())] { FlyOut(*reward); });
  screen_->OnRewardClaimed();
}

void LadderElementView::FlyOut(const Object& reward) {
  Object& flying = reward.CopyTo(screen_->Owner());
  const Vec3 from = reward.Position();
  CanvasGroup& group = flying.GetOrAdd<CanvasGroup>();
  Tween::Run(screen_.Get(), FlySeconds, [&flying, &group, from](float part) {
    flying.SetPosition(from + Vec3(0, FlyFrom + (FlyTo - FlyFrom) * part, 0));
    group.Alpha = 1 - part;
  }).OnComplete([&flying] { flying.Destroy(); });
}
