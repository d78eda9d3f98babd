#include "inbox/InboxView.h"

#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "ui/Sample.h"

static const Registered<InboxView> registered;
static const Sample<InboxView> sample([](auto& inbox) {
  const auto add = [&](const char* title, const char* text, InBoxObjectType type, bool isRead) {
    const auto message = std::make_shared<InBoxObject>();
    message->Id = message->Title = title, message->ShortDescription = text, message->TitleSprite = "challenges";
    message->InBoxObjectType = type, message->IsRead = isRead;
    inbox.ViewModel().InBoxVMList.push_back(std::make_shared<InBoxElementViewModel>(message));
  };
  add("Rain on the Boulevard", "Your challenge result is in", InBoxObjectType::CHALLENGE_RESULT, false);
  add("A Note under the Door", "Three challenges! The seamstresses have a bet on you.", InBoxObjectType::NEWSLETTER, false);
  add("The First Page", "Your challenge result is in", InBoxObjectType::CHALLENGE_RESULT, true);
});

void InboxViewModel::OnViewShowing() {
  const auto player = UserDataService();
  if (!player || !player->UserData) return;
  Follow<&UserData::InBoxObjectList>(*player->UserData, [this] {
    InBoxVMList = InBoxElementViewModel::All();
    OnPropertyChanged<&InboxViewModel::InBoxVMList>();
  });
}
