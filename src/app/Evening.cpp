#include <cstdio>
#include <stdexcept>

#include "Program.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/OrderedMap.h"
#include "base/io/WholeFile.h"
#include "dressup/KeptOutfit.h"
#include "engine/files/Content.h"
#include "engine/graphics/Painter.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/HUDView.h"
#include "startup/LevelService.h"
#include "startup/StartView.h"
#include "support/GalleryView.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace {

struct Evening {
  std::vector<int> Outfit;
  OrderedMap<std::string, std::vector<std::string>> Screens;  // for each picture the tabs, buttons and samples that open it
  struct Fields : FieldList<&Evening::Outfit, &Evening::Screens> {};

  static Evening Read() {
    Evening evening;
    JsonText(ReadWholeFile(ContentFile("evening.json")).value_or("")).Root().Read(evening);
    return evening;
  }
};

void Open(const std::string& name) {
  for (const auto& view : UIViewController::Instance().GetViewList<BaseView>()) {
    const Object* there = view->Owner().FindChild(name);
    if (const auto tab = there ? there->Get<Toggle>() : nullptr) return tab->SetOn(true);
    if (const auto button = there ? there->Get<Button>() : nullptr) return button->Click();
  }
  OpenSample(name);
}

// Rows of five.
Picture Together(const std::vector<Picture>& pictures) {
  constexpr Vec2 Size{432, 936}, Gap{24, 24};
  constexpr Color Rosy{0.92f, 0.82f, 0.82f};
  constexpr std::size_t Columns = 5;
  const auto rows = float((pictures.size() + Columns - 1) / Columns);
  const Vec2 canvas = Gap + Vec2((Size.x + Gap.x) * float(Columns), (Size.y + Gap.y) * rows);
  Painter painter;
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    const Vec2 place{float(i % Columns), rows - 1 - float(i / Columns)};
    painter.DrawTexture({Gap.x + place.x * (Size.x + Gap.x), Gap.y + place.y * (Size.y + Gap.y), Size.x, Size.y}, Texture::Of(pictures[i]));
  }
  return Render(painter, int(canvas.x), int(canvas.y), canvas, Rosy);
}

}  // namespace

void Program::OpenEvening() {
  constexpr int Session = 9, Challenges = 20, Experience = 3500, Coins = 15070, Gems = 201, Tickets = 20;
  const std::vector<int> outfit = Evening::Read().Outfit;
  UserData& player = Player();
  player.SetSession(Session);
  player.SetJoinedFashionChallengeCount(Challenges);
  player.SetSubmittedCareerCount(Challenges);
  player.SetCoin(Coins), player.SetGem(Gems), player.SetTicket(Tickets);
  player.SetLastCollectDailyBonusDate(TimeManager::Instance()->CurrentTime());
  player.OwenedProducts.insert(player.OwenedProducts.end(), outfit.begin(), outfit.end());
  player.EquippedProducts = outfit;
  KeptOutfit::Keep("career_3", outfit);
  Service<LevelService>()->AddXP(Experience);
  UIViewController::Instance().LoadView<HUDView>();
}

void Program::DrawEvening() {
  constexpr std::size_t Finest = 20;
  constexpr float UntilNews = 1.5f, UntilFinished = 5;  // seconds: gifts and new levels come by themselves, and scores are counted
  const auto evening = Evening::Read();
  std::printf("Drawing %zu screens of the game takes about a minute.\n", evening.Screens.Size() + 1);
  std::vector<Picture> finest;
  int drawn = 0;
  const auto draw = [&](const std::string& name) {
    const Picture picture = Draw();
    if (finest.size() < Finest) finest.push_back(picture);
    ++drawn;
    Save(picture, (drawn < 10 ? "0" : "") + ToText(drawn) + " " + name);
    std::printf("%d of %zu: %s\n", drawn, evening.Screens.Size() + 1, name.c_str());
    std::fflush(stdout);
  };
  GameManager::OpenFirstScreen = [] {  // which stays as long as nobody signs in
    LoadingPicture::Unpack();
    UIViewController::Instance().LoadView<StartView>();
  };
  WaitWhile(std::chrono::seconds(30), [] {
    const auto start = UIViewController::Instance().GetView<StartView>();
    return !start || !start->LoadingImage->Texture;
  });
  draw("Atelier");
  UIViewController::Instance().CloseAllView<StartView>();
  GameManager::OpenFirstScreen = [this] { Begin(); };
  Begin();
  WaitWhile(std::chrono::seconds(30), [] { return !UIViewController::Instance().GetView<HUDView>(); });
  if (!UIViewController::Instance().GetView<HUDView>()) throw std::runtime_error("The game's server doesn't answer.");
  for (const auto& [name, screens] : evening.Screens) {
    for (int i = 0; i < 2; ++i) CloseScreens(IsOverTabs), Advance(UntilNews);
    for (const std::string& screen : screens) Open(screen), Advance(1);
    Advance(UntilFinished);
    WaitForAnswers();
    draw(name);
  }
  Save(Together(finest), "All");
  std::printf("The pictures are in %s. All.png shows the finest.\n", options_.pictures.c_str());
}
