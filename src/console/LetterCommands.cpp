#include "base/RandomId.h"
#include "base/Require.h"
#include "console/DebugCommands.h"
#include "inbox/InBoxService.h"
#include "shell/MobileNotificationService.h"
#include "startup/HUDView.h"
#include "ui/UIViewController.h"

namespace {

void Send(std::map<std::string, std::string> data) {
  Service<UserDataService>()->UpdateInBoxObject(InBoxService::CreateInBoxObject({RandomId(), std::move(data)}));
}

void SendNewsletter() {
  Send({{"TYPE", "NEWSLETTER"}, {"TITLE", "Newsletter!"}, {"SHORT_DESCRIPTION", "Fashion Quenvillard!"},
        {"FULLDESCRIPTION", "Fashion Quenvillard!"}});
}

void SendGift() {
  Send({{"TYPE", "GIVE_AWAY"}, {"TITLE", "Welcome to Quenvillard!"}, {"SHORT_DESCRIPTION", "Fashion Quenvillard!"}, {"COIN", "90000"},
        {"GEM", "90000"}, {"TICKET", "30"}});
}

void PrintBindOfHud() {
  const auto hud = UIViewController::Instance().GetView<HUDView>();
  Require(bool(hud), "the top bar is there");
  hud->PrintBind();
}

void PrintViews() {
  std::vector<std::string> names;
  for (const auto& view : UIViewController::Instance().GetViewList<BaseView>()) names.push_back(view->Owner().Name());
  LogInfo(Joined(names, ", "));
}

void RemindInTenSeconds() {
  Service<MobileNotificationService>()->ScheduleNotification("Test", "This is a test", DateTime::Now().ToLocal().AddSeconds(10));
}

template <auto... Lists>
void Empty() {
  ((Player().*Lists).clear(), ...);
  (Player().SaveList<Lists>(), ...);
}

void ResetWheels() {
  Player().SetLastCollectDailySpinWheelDate(DateTime::Min());
  Empty<&UserData::UserSpinWheelList>();
}

}  // namespace

void AddLetterCommands(DebugViewModel& console) {
  console.AddButton("Fake newsletter", SendNewsletter);
  console.AddButton("Fake give away", SendGift);
  console.AddButton("Print bind", PrintBindOfHud);
  console.AddButton("print current view", PrintViews);
  console.AddButton("Unload", [] { LogInfo("There is nothing to unload: what nobody uses is gone already"); });
  console.AddButton("ScheduleNotification", RemindInTenSeconds);
  console.AddButton("Reset Collections Event Progress", Empty<&UserData::UserCollectionCard, &UserData::UserLastCollectionCards,
                                                               &UserData::UserCollectionContentsList, &UserData::UserCollectionBingoList>);
  console.AddButton("Reset SpinWheel Data", ResetWheels);
}
