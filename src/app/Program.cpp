#include "Program.h"

#include <chrono>
#include <cstdio>

#include "Gallery.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/input/SdlInput.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "platform/Platform.h"
#include "shell/BuildManager.h"
#include "shell/FontManager.h"
#include "shell/MainScene.h"
#include "shell/ServiceManager.h"

namespace {

constexpr float FrameSeconds = 1 / 60.f;

// The addresses, keys and outside services of this build.
void ReadSettings() {
  BuildManager::SetInfo(BuildInfo::Load(ContentFile("build.json"), Folders::Instance().PersistentData / "server/server.json"));
  Platform::Use(BuildManager::Info().OutsideServices);
}

// The gallery has its texts from the databases that the build makes for the game server.
void Speak(std::string_view tag) {
  const auto& language = LocalizationService::GetLanguageInfoByTag(tag);
  const auto texts = ContentFile("../downloads/appdb/1") / language.Tag / "language.db";
  if (exists(texts)) ServiceManager::Instance().LocalizationService = std::make_shared<LocalizationService>(texts);
  FontManager::Instance()->SetLanguage(language.SystemLanguage);
}

}  // namespace

Program::Program(const Options& options) : options_(options) {
  ReadSettings();
  Screen::SetSize({float(options.width), float(options.height)});
  engine_ = std::make_unique<Engine>();
  BuildMainScene();
  Speak(options.language);
  gallery_ = std::make_unique<Gallery>();
}

Program::~Program() = default;

void Program::Advance(float seconds) {
  for (; seconds > 0; seconds -= FrameSeconds) engine_->Step(FrameSeconds);
}

Picture Program::Draw() const {
  Painter painter;
  engine_->Ui().Draw(painter);
  return Render(painter, options_.width, options_.height, Screen::Size());
}

void Program::DrawPictures() {
  for (const std::string& name : gallery_->Names()) {
    if (!options_.screen.empty() && options_.screen != name) continue;
    gallery_->Show(name);
    Advance(1);
    const Bytes png = EncodePng(Draw());
    WriteWholeFile(options_.pictures / (name + ".png"), {reinterpret_cast<const char*>(png.data()), png.size()});
  }
  std::printf("The pictures are in %s\n", options_.pictures.c_str());
}

void Program::RunInWindow() {
  using Clock = std::chrono::steady_clock;
  Window window("Atelier", Screen::Size());
  Renderer renderer;
  Painter painter;
  gallery_->Show(options_.screen.empty() && !gallery_->Names().empty() ? gallery_->Names().front() : options_.screen);
  auto last = Clock::now();
  while (!engine_->IsQuitting() && window.Poll([&](const SDL_Event& event) { FeedEvent(event, window.ViewInPoints(), engine_->Input()); })) {
    const auto now = Clock::now();
    if (engine_->Input().WentDown(Key::Right)) gallery_->Turn(1);
    if (engine_->Input().WentDown(Key::Left)) gallery_->Turn(-1);
    engine_->Step(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    painter.Clear();
    engine_->Ui().Draw(painter);
    renderer.Clear({0.1f, 0.08f, 0.11f, 1});
    renderer.Draw(painter, window.View(), Screen::Size());
    window.Present();
  }
  engine_->Quit();
}
