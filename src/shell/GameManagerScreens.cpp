#include "data/GlobalNamingText.h"
#include "engine/loop/Engine.h"
#include "player/SaveFolder.h"
#include "player/ServerCloudDatabase.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shell/NetworkManager.h"
#include "shell/ServiceManager.h"
#include "shell/SpawnPool.h"
#include "startup/BubbleMessageView.h"
#include "startup/Entrance.h"
#include "startup/NetworkUnstableView.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

// Whatever opens a screen. Nobody calls it by name from the rest of this class, so that tools do without all screens.

static const At<GameMoment::SceneIsMade> moment([] { GameManager::Instance()->ConnectScreens(); });

static bool wasOvertaken = false;
static const At<GameMoment::GameBegins> news([] {
  if (std::exchange(wasOvertaken, false))
    GameManager::Instance()->AddToMessageList(GlobalNamingText::InUse()->Read("PlayedElsewhere"));
});

void GameManager::ConnectScreens() {
  ServerCloudDatabase::OnOvertaken = [] { Instance()->FollowOtherGame(); };
  ConnectNetworkPopups();
  AddOnGameTick<&GameManager::OnGameUpdate>(this);
}

// The old screens live to the frame's end, and ask for their services until then.
void GameManager::Restart() {
  if (const auto clock = TimeManager::Instance()) clock->OnGameTimeTick = {};
  Engine::Instance().LoadScene([] {
    SavePlayer();
    UIViewController::Clear();
    ServiceManager::Clear();
    BuildMainScene();
  });
}

// The player has gone on in another game, whose record is the one that counts.
void GameManager::FollowOtherGame() {
  Restart();
  wasOvertaken = true;
}

// One message a second.
void GameManager::OnGameUpdate() {
  if (messageList_.empty()) return;
  Object* bubble = SpawnPool::Instance()->Spawn("BubbleMessageView");
  if (!bubble) return;
  bubble->SetActive(true);
  bubble->SetLocalScale({1, 1, 1});
  bubble->SetName("BubbleMessageView");
  bubble->SetParent(&UIViewController::Instance().GetParentLayerRoot<BubbleMessageView>(), Placing::KeepLocal);
  bubble->Get<BubbleMessageView>()->ViewModel().Init(std::move(messageList_.front()));
  messageList_.erase(messageList_.begin());
}

// The server's moods

void GameManager::ConnectNetworkPopups() {
  NetworkHandler& handler = NetworkManager::Instance()->NetworkHandler;
  handler.ServerAnswered.Connect(this, [this] { HideUnstableNetworkIcon(); });
  // One popup takes the place of the other, so the last one answers for all.
  const auto unanswered = std::make_shared<std::vector<NetworkHandler::Request>>();
  handler.ServerFailed.Connect(this, [unanswered](const NetworkHandler::Request& request) {
    unanswered->push_back(request);
    UIViewController::Instance().CloseAllView<IPopupView>();
    UIViewController::Instance().LoadView<PopupView>([unanswered](auto&, auto& popup) {
      const auto texts = GlobalNamingText::InUse();
      const auto reconnect = [unanswered](auto&) {
        for (const auto& waiting : std::exchange(*unanswered, {})) waiting->Send();
      };
      const Reason away{texts->Read("NetworkError", "Network Error"), texts->Read("FailedToConnect", "Failed to connect.\n .")};
      const Reason reason = OrNoRoom(away);
      popup.Init(reason.Title, reason.Body, PopupButtonInfo{texts->Read("Reconnect", "Reconnect"), reconnect});
    });
  });
}

void GameManager::ShowUnstableNetworkIcon(BaseView* parent) {
  Object* const place = parent ? &parent->Owner() : nullptr;
  UIViewController::Instance().LoadView<NetworkUnstableView>(nullptr, nullptr, place);
}

void GameManager::HideUnstableNetworkIcon() { UIViewController::Instance().CloseAllView<NetworkUnstableView>(); }

bool GameManager::IsShowingUnstableNetworkIcon() const { return bool(UIViewController::Instance().GetView<NetworkUnstableView>()); }
