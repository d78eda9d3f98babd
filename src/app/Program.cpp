#include "Program.h"

#include <cstdio>
#include <stdexcept>
#include <thread>

#include "base/Format.h"
#include "base/RandomId.h"
#include "base/io/WholeFile.h"
#include "data/GlobalNamingText.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/input/SdlInput.h"
#include "engine/loop/FramePace.h"
#include "engine/loop/TaskPool.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Template.h"
#include "engine/ui/Ui.h"
#include "platform/Platform.h"
#include "player/EnterGame.h"
#include "player/UserPreferenceService.h"
#include "player/screens/NewGameView.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"
#include "startup/StartViewModel.h"
#include "support/GalleryView.h"
#include "ui/LoadingView.h"
#include "ui/PictureRequests.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

constexpr float FrameSeconds = 1 / 60.f;
constexpr double LongestFrame = 5;  // in seconds; what takes longer was a sleep

// The library's clocks stop while the machine sleeps.
double SecondsSinceBoot() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// The addresses, keys and outside services of this build.
void ReadSettings() {
  BuildManager::SetInfo(BuildInfo::Load(ContentFile("build.json"), Folders::Instance().PersistentData / "server/server.json"));
  Platform::Use(BuildManager::Info().OutsideServices);
}

// From now on, as if the player had chosen it.
void Speak(const std::string& language) {
  const auto key = FirebaseRemoteConfigService::GetMapperValueByTag(FirebaseRemoteConfigService::Tag::SELECTED_LANGUAGE);
  Service<UserPreferenceService>()->SetString(key, language);
}

void BeginGame() {
  UIViewController::Instance().LoadView<NewGameView>();
  if (Folders::Instance().CanKeepFiles()) return;
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    const auto why = texts->Read("FolderNotWritable", "The folder {0} can't be written to. What you do now will be lost.");
    popup.Init(texts->Read("NothingSaved", "Nothing can be saved"), Format(why, Folders::Instance().PersistentData.string()),
               PopupButtonInfo{texts->Read("Okay", "Okay")});
  });
}

}  // namespace

Program::Program(const Options& options) : options_(options) {
  TaskPool::Shared().Run([] { Templates::Sprites(); });  // decoded by the time that the first manager asks for them
  ReadSettings();
  Screen::SetSize({float(options.width), float(options.height)});
  engine_ = std::make_unique<Engine>();
  GameManager::OpenFirstScreen = [this] { Begin(); };
  BuildMainScene();
  if (!options_.language.empty() || options_.isGallery || options_.isEvening) Speak(options_.language);
}

// What other threads have begun needs the static objects, which go next.
Program::~Program() {
  engine_.reset();
  TaskPool::Shared().Drain();
}

void Program::Begin() {
  if (!options_.isGallery && !options_.isEvening) return BeginGame();
  LoadingPicture::Unpack();
  StartViewModel::OpenGame = [this] { options_.isEvening ? OpenEvening() : OpenGallery(); };
  EnterGame::OpenStart("Visitor" + RandomId());  // nobody who has played before
}

void Program::Advance(float seconds) {
  for (; seconds > 0; seconds -= FrameSeconds) engine_->Step(FrameSeconds);
}

Picture Program::Draw() const {
  Painter painter;
  engine_->Ui().Draw(painter);
  return Render(painter, options_.width, options_.height, Screen::Size());
}

// In place of the game.
void Program::OpenGallery() {
  UIViewController::Instance().LoadView<GalleryView>([this](auto&, auto& gallery) {
    gallery_ = &gallery;
    gallery.SetShown(options_.screen);
  });
}

void Program::WaitWhile(std::chrono::milliseconds patience, const std::function<bool()>& isMissing) {
  constexpr std::chrono::milliseconds Pause(2);
  for (std::chrono::milliseconds waited(0); waited < patience && isMissing(); waited += Pause) {
    std::this_thread::sleep_for(Pause);
    engine_->Step(FrameSeconds);
  }
}

void Program::WaitForGallery() {
  WaitWhile(std::chrono::seconds(30), [this] { return !gallery_; });
  if (!gallery_) throw std::runtime_error("The game's server doesn't answer.");
}

// One answer leads to the next question, so that it has to be quiet for some frames.
void Program::WaitForAnswers() {
  constexpr int Quiet = 25;
  int quiet = 0;
  WaitWhile(std::chrono::seconds(3), [&] {
    const bool isWaiting = PictureRequests::AreWaiting() || UIViewController::Instance().GetView<LoadingView>();
    quiet = isWaiting ? 0 : quiet + 1;
    return quiet < Quiet;
  });
}

void Program::DrawPictures() {
  WaitForGallery();
  std::vector<std::string> names = {""};  // the gallery itself
  for (const auto& piece : gallery_->Pieces()) names.push_back(piece->Name);
  if (!options_.screen.empty()) std::erase_if(names, [&](const std::string& name) { return name != options_.screen; });
  if (names.empty()) throw std::runtime_error("There is no screen " + options_.screen + ".");
  for (const std::string& name : names) {
    gallery_->SetShown(name);
    Advance(1);
    WaitForAnswers();
    Save(Draw(), name.empty() ? "Gallery" : name);
  }
  std::printf("The pictures are in %s\n", options_.pictures.c_str());
}

void Program::Save(const Picture& picture, const std::string& name) const {
  const Bytes png = EncodePng(picture);
  WriteWholeFile(options_.pictures / (name + ".png"), {reinterpret_cast<const char*>(png.data()), png.size()});
}

// One frame, as long as the time since the last one. After a sleep the game's clock goes on at once, and the rest from where it
// was, as after a pause. The time now.
double Program::StepSince(double last) {
  const double now = SecondsSinceBoot(), passed = now - last;
  if (passed < LongestFrame) return engine_->Step(float(passed)), now;
  engine_->Pause(true);
  engine_->Time.real += passed;
  engine_->Pause(false);
  return now;
}

// On a machine without a graphics chip.
FigurePace Program::PaceOfFigures() const {
  if (UIViewController::Instance().GetView<LoadingView>()) return FigurePace::Still;
  return engine_->Input().Fingers().empty() ? FigurePace::EveryOther : FigurePace::WhenSeen;
}

void Program::RunInWindow() {
  Window window("Atelier", Screen::Size());
  Renderer renderer;
  ScreenPicture picture;
  FramePace pace(FrameSeconds);
  bool wasHidden = false;
  double last = SecondsSinceBoot();
  const auto step = [&] { last = StepSince(last); };
  while (!engine_->IsQuitting() &&
         window.Poll([&](const SDL_Event& event) { FeedEvent(event, window.ViewInPoints(), engine_->Input()); })) {
    const bool isHidden = window.IsHidden();
    if (std::exchange(wasHidden, isHidden) != isHidden) engine_->Pause(isHidden);
    step();
    if (window.HasLostPicture()) picture.Lose();
    if (!isHidden && picture.TakeDown(engine_->Ui(), window.View(), window.KeepsPicture() ? PaceOfFigures() : FigurePace::EachFrame)) {
      picture.Draw(renderer, window.KeepsPicture());
      window.Present();
    }
    pace.Wait(step);
  }
  engine_->Quit();
}
