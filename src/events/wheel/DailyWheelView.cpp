#include "events/wheel/DailyWheelView.h"

#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Theme.h"
#include "events/wheel/SampleWheel.h"
#include "events/wheel/SpinWheelRewardInfoView.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

using Type = DailyWheelViewModel::Type;

static const Registered<DailyWheelView> registered;
static const Sample<DailyWheelView> sample([](auto& view) { PutSampleWheel(), view.ViewModel().Init(Type::Free); });
static const Sample<DailyWheelView> sampleOfTomorrow("without a spin", [](auto& view) {
  PutSampleWheel();
  Service<UserDataService>()->AddToSpinWheelCount(SpinWheelService::FreeTier, -1);
  view.ViewModel().Init(Type::Free);
});
static const Sample<DailyWheelView> sampleForFilm("for a film", [](auto& view) { PutSampleWheel(), view.ViewModel().Init(Type::Video); });
static const Sample<DailyWheelView> sampleOfMost("12 panels", [](auto& view) { PutSampleWheel(12), view.ViewModel().Init(Type::Free); });

static void OpenWheel() {
  const auto wheels = Service<SpinWheelService>().Get();
  const Type type = !wheels->CanShowDailyWheelPanel() && wheels->HasGoldenWheel() ? Type::IAP : Type::Free;
  UIViewController::Instance().LoadView<DailyWheelView>([type](auto&, auto& wheel) { wheel.Init(type); });
}

static const At<GameMoment::PlayerReturns> moment([] {
  const auto wheel = Service<SpinWheelService>().Get();
  if (!wheel) return;
  if (wheel->IsEnable() && wheel->CanShowDailyWheelPanel()) OpenWheel();
  for (const auto& [spins, tier] : Player().UserSpinWheelList)  // from a client, when the game ended before they were turned
    if (tier > SpinWheelService::GoldenTier && spins > 0) DailyWheelView::OpenFor(tier);
}, 1);  // behind the calendar
static const LobbyButtons buttons([](ContestView& lobby) {
  const auto wheel = Service<SpinWheelService>().Get();
  if (!wheel) return;
  lobby.Follow<&SpinWheelService::IsEnable>(*wheel, [&lobby](bool isOn) {
    const auto isFree = [] { return Service<SpinWheelService>()->CanShowDailyWheelPanel(); };
    if (isOn) lobby.AddDynamicButton("DailyWheelBtn", "icon-umbrella", OpenWheel).ShowBadgeWhile(isFree);
  });
});

namespace {

std::string WhenFreeSpinsCome() {
  const auto texts = GlobalNamingText::InUse();
  constexpr int least = SpinWheelService::LeastChallenges;
  if (Service<UserDataService>()->SubmittedChallengeCount() < least)
    return Format(texts->Read("FreeSpinsLater", "After {0} challenges, each new day brings one."), least);
  return texts->Read("FreeSpinTomorrow", "Come back tomorrow for the next one.");
}

struct Look { std::string_view Below, Lace, Knob; };

// The colours of a parasol tell where its spins come from.
Look LookOf(Type type) {
  switch (type) {
    case Type::Free: return {"#E9DDEA", "white", "rose"};
    case Type::Video: return {"#DDD3F2", "white", "violet"};
    case Type::IAP: return {"#EFD9BD", "#F3DDAE", "gold"};
    case Type::Reward: return {"sage", "white", "green"};
  }
  return {};
}

// Clients thank with six wheels: for half a star, and for one to five.
float RatingOf(int tier) { return std::max(0.5f, float(tier - SpinWheelService::GoldenTier - 1)); }

}  // namespace

void DailyWheelView::OpenFor(int tier, std::function<void()> onClosed) {
  const auto wheels = Service<SpinWheelService>().Get();
  if (!wheels || wheels->ContentsOf(tier).empty()) return onClosed ? onClosed() : void();
  const auto type = tier > SpinWheelService::GoldenTier ? Type::Reward : DailyWheelViewModel::Type(tier);
  UIViewController::Instance().LoadView<DailyWheelView>([=](auto&, auto& wheel) {
    wheel.Init(type, tier);
    wheel.OnClosed += onClosed;
  });
}

void DailyWheelView::FinishInit() {
  OnTap<&DailyWheelView::closeBtn>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&DailyWheelView::spinBtn>([this] { ViewModel().OnPressSpinWheel(); });
  OnTap<&DailyWheelView::InfoBtn>([this] {
    const int tier = ViewModel().TierLevel();
    UIViewController::Instance().LoadView<SpinWheelRewardInfoView>([tier](auto&, auto& list) { list.Init(tier); });
  });
  Follow<&DailyWheelViewModel::SpinnerContents>([this] { GenerateSpinnerItems(); });
  Follow<&DailyWheelViewModel::SpinText>([this](const std::string& text) { spinBtn->SetLabel(text); });
  Follow<&DailyWheelViewModel::HasSpin>([this] { UpdateSpinBtn(); });
  Follow<&DailyWheelViewModel::IsAnimating>([this](bool isTurning) {
    inputBlock->SetActive(isTurning);
    UpdateSpinBtn();
    if (isTurning) Spinner->Spin(ViewModel().TargetItem(), [this] { ViewModel().OnRewardSelected(); });
  });
}

void DailyWheelView::GenerateSpinnerItems() {
  const Look look = LookOf(ViewModel().SpinWheelType());
  Background->Box->paint = {Background->Box->paint.from, Theme::Instance().Color(look.Below)};
  Spinner->WheelImage->Color = Theme::Instance().Color(look.Lace);
  Knob->Color = Theme::Instance().Color(look.Knob);
  const bool isThanks = ViewModel().SpinWheelType() == Type::Reward;
  rewardStarList->Owner().SetActive(isThanks);
  if (isThanks) rewardStarList->OnShow(RatingOf(ViewModel().TierLevel()));
  Spinner->GenerateItems(ViewModel().SpinnerContents());
}

void DailyWheelView::UpdateSpinBtn() {
  const DailyWheelViewModel& model = ViewModel();
  const bool isSold = model.SpinWheelType() == Type::IAP && !model.HasSpin();
  FilmMark->SetActive(model.CostsFilm());
  spinBtn->SetStyle(!model.CanPress() ? "disabled" : isSold ? "money" : "primary");
  NextSpin->SetText(model.SpinWheelType() == Type::Free && !model.HasSpin() ? WhenFreeSpinsCome() : "");
}
