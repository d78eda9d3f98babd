#pragma once
#include "events/wheel/DailyWheelSpinner.h"
#include "rewards/TransactionPlace.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "ui/BaseView.h"
#include "ui/widgets/StarController.h"

namespace Pellida::SpinWheel { enum class SpinWheelType { Free = 1, Video, IAP, Reward }; }

// A wheel and the spins that the player has for it. The prize is hers from the moment the wheel begins to turn; turning only shows it.
class DailyWheelViewModel : public BaseViewModel {
 public:
  using Type = Pellida::SpinWheel::SpinWheelType;

  void Init(Type type, int tierLevel = 0);  // the tier of a reward wheel; the other types are their own

  Type SpinWheelType() const { return type_; }
  int TierLevel() const { return tier_; }
  const SpinWheelService::Contents& SpinnerContents() const { return Service<SpinWheelService>()->ContentsOf(tier_); }
  const std::string& SpinText() const { return spinText_; }
  bool HasSpin() const { return OwnedSpins() > 0; }
  bool CostsFilm() const;  // the next spin
  bool IsAnimating() const { return isAnimating_; }
  int TargetItem() const { return target_; }  // the panel that was drawn

  bool CanPress() const;  // the button
  void OnPressSpinWheel();
  void OnRewardSelected();  // the wheel stands still
  void OnPressBackButton();
  void Close() override;

  static int Draw(int panels);  // each is as likely as the others

 private:
  int OwnedSpins() const;  // the one that turns counts until its prize was seen
  TransactionPlace Place() const;
  void UpdateText();
  void Spin();
  void WatchFilm();
  void Buy();
  void OnClaimReward();

  Type type_ = Type::Free;
  int tier_ = 0, target_ = 0;
  std::string payment_;  // under which the prize is owed
  std::string spinText_;
  bool isAnimating_ = false, isInPlay_ = false, isCardTooMany_ = false;
};

class DailyWheelView : public UIView<DailyWheelViewModel>, public IQueueView, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Pellida::SpinWheel::DailyWheelSpinner> Spinner;
  Ref<Image> Background, Knob;
  Ref<StarController> rewardStarList;  // a client's rating
  Ref<Button> closeBtn, spinBtn, InfoBtn;
  Ref<Object> inputBlock, FilmMark;
  Ref<Text> NextSpin;  // when there is none
  struct Fields : ViewFields<&DailyWheelView::Spinner, &DailyWheelView::Background, &DailyWheelView::Knob, &DailyWheelView::rewardStarList,
                             &DailyWheelView::closeBtn, &DailyWheelView::spinBtn, &DailyWheelView::InfoBtn, &DailyWheelView::inputBlock,
                             &DailyWheelView::FilmMark, &DailyWheelView::NextSpin> {};

  static void OpenFor(int tier, std::function<void()> onClosed = {});  // a wheel that was won, if there is one
  void FinishInit() override;

 private:
  void GenerateSpinnerItems();
  void UpdateSpinBtn();
};
