#include "events/book/BookOfTreasureBannerView.h"

#include <algorithm>

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "engine/loop/Tween.h"
#include "events/book/SampleBook.h"
#include "shell/ServiceManager.h"
#include "shop/DealBannerView.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<BookOfTreasureBannerView> registered;
static const Sample<BookOfTreasureBannerView> sample([](auto& view) { view.ViewModel().Init(SampleBook()); });
static const LobbyButtons banner([](ContestView& lobby) {
  const auto service = Service<BookOfTreasureService>().Get();
  if (service) lobby.Follow<&BookOfTreasureService::CurrentBookOfTreasure>(*service, [&lobby, &books = *service] {
    books.CheckShowBookOfTreasure(*lobby.ContestListLayout);
  });
});

void BookOfTreasureService::CheckShowBookOfTreasure(Object& parent) {
  if (!IsEnabled) return;
  UIViewController& screens = UIViewController::Instance();
  if (const auto open = screens.GetView<BookOfTreasureView>()) open->ViewModel().Init(current_);
  if (const auto shown = screens.GetView<BookOfTreasureBannerView>()) return shown->ViewModel().Init(current_);
  screens.LoadView<BookOfTreasureBannerView>([book = current_](auto&, auto& model) { model.Init(book); }, nullptr, &parent);
}

void BookOfTreasureBannerView::FinishInit() {
  TitleText->SetText(Needed(ViewModel().BOT).Title);
  OnTap<&BookOfTreasureBannerView::Btn>([this] { ViewModel().OnBtnClicked(); });
  Owner().SetSiblingIndex(UIViewController::Instance().GetView<DealBannerView>() ? 1 : 0);
  Follow<&BookScreenModel::BOT>([this] { ShowBook(); });
  OnGameUpdate();
}

void BookOfTreasureBannerView::OnGameUpdate() {
  UIView::OnGameUpdate();
  TimerText->SetText(ViewModel().TimeLeft());
}

// What arrives while it counts is counted afterwards.
void BookOfTreasureBannerView::ShowBook() {
  if (isCounting_) return;
  ProgresssBar->SetProgress(ViewModel().Progress());
  ProgresssText->SetText(ViewModel().ProgressText());
  ViewModel().ShowNextReward(NextRewardImage);
  if (ViewModel().BOT->CurrentContent() && ViewModel().BOT->UserBookOfTreasure.TempToken > 0) CountTokens();
}

void BookOfTreasureBannerView::CountTokens() {
  isCounting_ = true;
  const std::function<void(BaseViewModel*)> fly = Weakly(this, [this](BaseViewModel* popup) {
    const RewardData tokens{RewardType::BookOfTreasureToken, ViewModel().BOT->UserBookOfTreasure.TempToken};
    const auto close = Weakly(popup, [popup] { UIViewController::Instance().CloseView(popup); });
    UIEffectManager::Instance()->FlyToward(tokens, *ParticlePosition, ProgresssBar->Owner().UiRect(), close);
    EarnTokenAni();
  });
  UIViewController::Instance().LoadView<CallBackPopupView>([fly](auto& view, auto& model) {
    view.OnViewOpenned += [fly, popup = &model](BaseView&) { fly(popup); };
  });
}

// The tokens are hers at once; the bar follows, up to the next chapter.
void BookOfTreasureBannerView::EarnTokenAni() {
  const auto book = ViewModel().BOT;
  const int required = book->CurrentLevelRequiredToken(), shown = book->DisplayUserToken();
  const int target = std::min(shown + book->UserBookOfTreasure.TempToken, required);
  const int level = target == required ? book->CurrentContent()->Level : 0;
  Service<BookOfTreasureService>()->EarnUserToken(target - shown, true);

  constexpr float Pause = 0.8f, Short = 0.2f, Counting = 0.7f, Beats = 4 * Short;
  const auto bar = ProgresssBar->Filled->Owner().Get<Image>();
  const auto colour = [bar, plain = bar->Color, high = HighlightColor](float part) { bar->Color = Lerp(plain, high, part); };
  const auto grow = [this](float part) { Owner().SetLocalScale({1 + 0.1f * part, 1 + 0.1f * part, 1}); };
  const auto back = [](const auto& movement) { return [movement](float part) { movement(1 - part); }; };
  const auto count = [this, shown, target, required](float part) {
    const float number = float(shown) + float(target - shown) * part;
    ProgresssBar->SetProgress(100 * number / float(required));
    ProgresssText->SetText(Format("{0}/{1}", int(number), required));
  };
  Tween all = Tween::Sequence(this);
  all.Insert(Pause, Tween::Run(this, Short, colour)).Insert(Pause, Tween::Run(this, Short, grow));
  all.Insert(Pause, Tween::Run(this, Counting, count).SetEase(Ease::OutCirc));
  all.Insert(Pause + Counting, Tween::Run(this, Short, back(grow)));
  if (level > 0) all.Insert(Pause + Counting + Short, Tween::Run(this, Short, grow).SetLoops(4, true));
  all.Insert(Pause + Counting + (level > 0 ? Short + Beats : Short), Tween::Run(this, Short, back(colour)).SetEase(Ease::OutCirc));
  all.Append([this, book, level] {
    isCounting_ = false;
    if (level > 0) Service<BookOfTreasureService>()->EarnReward(*book, level);
    ShowBook();
  });
}
