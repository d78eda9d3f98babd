#include "events/films/EndlessVideoView.h"

#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "events/FillWithCopies.h"
#include "events/films/EndlessVideoService.h"
#include "events/ladder/LadderMessages.h"
#include "events/ladder/SampleLadder.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<EndlessVideoElementView> registeredElement;
static const Registered<EndlessVideoView> registered;
static const Sample<EndlessVideoView> sample([](auto& view) {
  if (!Service<EndlessVideoService>()) Service<EndlessVideoService>() = std::make_shared<EndlessVideoService>();
  const auto reel = SampleLadder<FilmLadder>("The Late Matinée", "It was meant for the afternoon. The projector overslept.",
                                             {.RequireVideo = true});
  reel->BGPath = "EndlessVideo/Images/1/EndlessVideo_panel_bg.etc2.pvr";
  view.ViewModel().Init(reel);
});

static const LobbyButtons buttons([](ContestView& lobby) {
  const auto service = Service<EndlessVideoService>().Get();
  if (!service) return;
  lobby.Follow<&EndlessVideoService::IsEnable>(*service, [&lobby](bool isOn) {
    const auto reel = Service<EndlessVideoService>()->CurrentEndlessVideo;
    if (!isOn || !reel->IsOffered()) return;
    const auto open = [] { UIViewController::Instance().LoadView<EndlessVideoView>(); };
    lobby.AddDynamicButton("films", reel->IconPath, open, reel->TimeLeft()).ShowBadgeWhile([reel] { return reel->HasNews(); });
  });
});

static bool CanWatch() {
  const auto service = Service<EndlessVideoService>().Get();
  return service && service->CanWatch();
}

LadderElementView::Face EndlessVideoElementView::ClosedFace() const {
  const auto texts = GlobalNamingText::InUse();
  return CanWatch() ? Face{"secondary", texts->Watch()} : Face{"disabled", texts->FetchingVideo()};
}

// What a film has opened can be claimed at once, also by whoever left and came back.
bool EndlessVideoElementView::IsResting() const { return isCounting_ && !GetLadder().CanClaim(First()); }

// Each frame looks once whether a film was watched just before it came into sight, and counts until there may be another one.
void EndlessVideoElementView::UpdateUI() {
  if (!std::exchange(hasTicked_, true) && !First().IsFree()) GameManager::Instance()->AddOnGameTick<&EndlessVideoElementView::OnTick>(this);
  LadderElementView::UpdateUI();
  if (IsResting()) ShowFace({"disabled", UIViewController::Instance().GetTimeDisplay(Service<EndlessVideoService>()->TimeToNextFilm())});
  IAPImage->Owner().SetActive(CanWatch() && !isCounting_ && !First().IsFree() && !GetLadder().CanClaim(First()));
}

void EndlessVideoElementView::OnTick() {
  isCounting_ = Service<EndlessVideoService>()->TimeToNextFilm().ticks > 0;
  if (!isCounting_) GameManager::Instance()->RemoveOnGameTick<&EndlessVideoElementView::OnTick>(this);
  UpdateUI();
}

void EndlessVideoView::Init() {
  if (const auto service = Service<EndlessVideoService>().Get()) ViewModel().Init(service->CurrentEndlessVideo);
}

void EndlessVideoView::FinishInit() {
  constexpr int HolesInARow = 26;  // on the widest screen
  for (const auto& row : Perforations) FillWithCopies(*row, HolesInARow);
  LadderView::FinishInit();
}

// The next film has to be found first.
void EndlessVideoView::OnGameUpdate() {
  LadderView::OnGameUpdate();
  if (IsMoving() || canWatch_ == CanWatch()) return;
  canWatch_ = !canWatch_;
  UpdateElements();
}

void EndlessVideoView::Open(const LadderContent& level, std::function<void()> onOpened) {
  if (!CanWatch()) return;
  Service<EndlessVideoService>()->Watch(level.Level, [onOpened = std::move(onOpened)] {
    SoundManager::Instance()->Play(SoundTag::LevelUp, true);
    onOpened();
    UIViewController::Instance().LoadView<EndlessTreasurePurchaseDoneView>();
  });
}
