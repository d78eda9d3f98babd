#include <thread>

#include "base/io/WholeFile.h"
#include "engine/input/Input.h"
#include "events/stash/StylishStashService.h"
#include "inbox/InBoxService.h"
#include "inbox/InboxView.h"
#include "inbox/NewsletterPopupView.h"
#include "inbox/PollPopupView.h"
#include "inbox/PolljoyService.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

namespace {

constexpr const char* Questions = R"([{"PollId": "a", "PollToken": "a/1", "PollText": "Belts?", "Choices": ["Yes", "No & never"],
                                      "VirtualCurrency": " Gem ", "VirtualAmount": 3},
                                     {"PollId": "b", "PollToken": "b", "PollText": "Hats?", "Choices": ["Yes", "No"]},
                                     {"PollId": "c", "PollToken": "c", "PollText": "Still hats?", "AfterDays": 10}])";

class Inbox : public RunningGame {
 protected:
  Inbox() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    BuildInfo build;
    build.Endpoints.PJ_API_PATH = server.Url() + "polls/";
    BuildManager::SetInfo(build);
    WriteWholeFile(registry.folder / "cloud/polls.json", Questions);
  }
  UserDataService& player() { return *Service<UserDataService>().Get(); }
  const std::vector<std::shared_ptr<InBoxObject>>& Messages() { return player().UserData->InBoxObjectList; }
  // Looks for new messages, and waits until there are so many.
  void Refresh(std::size_t messages) {
    Service<InBoxService>()->GetInBoxList();
    for (int i = 0; i < 20000 && Messages().size() != messages; ++i)
      engine.Step(0), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    ASSERT_EQ(Messages().size(), messages);
  }

  NewRegistry registry;
  GameServer server{{.Folder = registry.folder}};
};

PushMessages::Message Sent(std::map<std::string, std::string> data) { return {"spring", std::move(data)}; }

}  // namespace

TEST_F(Inbox, TakesOnlyMessagesThatMakeSense) {
  for (const char* type : {"DAILY_REWARD", "7", "LETTER", ""})
    EXPECT_FALSE(InBoxService::CreateInBoxObject(Sent({{"TYPE", type}}))) << type;
  const struct { const char* sent; int coins; } amounts[] = {{"12.9", 12}, {"", 0}, {"1,000", 0}, {"-5", 0}, {"many", 0}, {"300", 300}};
  for (const auto& [sent, coins] : amounts)
    EXPECT_EQ(InBoxService::CreateInBoxObject(Sent({{"TYPE", "NEWSLETTER"}, {"COIN", sent}}))->RewardCoin, coins) << sent;
  EXPECT_EQ(InBoxService::CreateInBoxObject(Sent({{"TYPE", "1"}, {"PRODUCT_ID", "12"}}))->RewardProduct, 12);
}

TEST_F(Inbox, LeavesAMessageForLaterWhileNobodyPlays) {
  struct News : PushMessages {
    void Subscribe(const std::string&, Received received) override { received(Sent({{"TYPE", "NEWSLETTER"}, {"TITLE", "Spring"}})); }
  };
  const auto others = std::exchange(Platform::Instance().PushMessages, std::make_shared<News>());
  const auto her = Service<UserDataService>().Get();
  Service<UserDataService>() = nullptr;
  for (int start = 0; start < 3; ++start) {
    Service<InBoxService>()->Init();
    Run(0.1f);
    Service<UserDataService>() = her;
  }
  EXPECT_EQ(Messages().size(), 1u);
  Platform::Instance().PushMessages = others;
}

TEST_F(Inbox, ALetterPaysOnce) {
  const auto letter = InBoxService::CreateInBoxObject(Sent({{"TYPE", "GIVE_AWAY"}, {"COIN", "30"}, {"PRODUCT_ID", "12"}}));
  player().UpdateInBoxObject(letter);
  InBoxElementViewModel row(letter);
  row.OnBtnClicked();
  Run(0.4f);
  EXPECT_FALSE(letter->IsRead) << "She has only looked at it.";
  const Ref<NewsletterPopupView> popup = screens().GetView<NewsletterPopupView>();
  for (int i = 0; i < 2; ++i) Tap(*popup->Btn);
  for (int i = 0; i < 3; ++i) Run(0.4f), screens().CloseAllView<IPopupView>();
  EXPECT_EQ(player().UserData->Coin(), 30);
  EXPECT_EQ(player().UserData->OwenedProducts, std::vector{12});
  EXPECT_TRUE(letter->IsRead && letter->IsRewarded);
}

// And a gift is there until it is taken, whoever still offers it.
TEST_F(Inbox, ALetterThatIsThrownAwayPaysFirst) {
  const auto question =
      std::make_shared<InBoxPoll>(InBoxPoll{.Choices = {"Yes", "No"}, .VirtualAmount = 3, .VirtualCurrency = "gem", .PollId = "a"});
  const auto gift = std::make_shared<InBoxPoll>(InBoxPoll{.VirtualAmount = 5, .VirtualCurrency = "gem", .PollId = "b"});
  const std::shared_ptr<InBoxObject> letters[] = {
      InBoxService::CreateInBoxObject(Sent({{"TYPE", "GIVE_AWAY"}, {"COIN", "30"}, {"PRODUCT_ID", "12"}})),
      std::make_shared<InBoxObject>(InBoxObject{.Id = "Poll_a", .InBoxObjectType = InBoxObjectType::NEWSLETTER, .Poll = question}),
      std::make_shared<InBoxObject>(InBoxObject{.Id = "Poll_b", .InBoxObjectType = InBoxObjectType::NEWSLETTER, .Poll = gift})};
  for (const auto& letter : letters) player().UpdateInBoxObject(letter);
  WriteWholeFile(registry.folder / "cloud/polls.json", "[]");
  Refresh(2);  // nobody asks any more
  for (const auto& letter : letters) InBoxElementViewModel(letter).OnDeleteClicked();
  for (int i = 0; i < 3; ++i) Run(0.4f), screens().CloseAllView<IPopupView>();
  EXPECT_TRUE(InBoxElementViewModel::All().empty());
  EXPECT_EQ(player().UserData->Coin(), 30);
  EXPECT_EQ(player().UserData->Gem(), 5);
  EXPECT_EQ(player().UserData->OwenedProducts, std::vector{12});
}

// The next one comes up under her finger, in the same row.
TEST_F(Inbox, ADoubleTapThrowsAwayOneLetter) {
  for (const char* title : {"spring", "summer", "autumn"}) {
    const auto letter = InBoxService::CreateInBoxObject(Sent({{"TYPE", "GIVE_AWAY"}}));
    letter->Id = title, letter->IsRead = letter->IsRewarded = true;
    player().UpdateInBoxObject(letter);
  }
  Open<InboxView>();
  ASSERT_TRUE(RunUntil([this] { return bool(engine.Find<InBoxElementView>()); }));
  Run(0.4f);
  const auto row = engine.Find<InBoxElementView>();
  for (int tap = 0; tap < 2; ++tap) Tap(*row->DelBtn), Run(0.1f);
  EXPECT_EQ(InBoxElementViewModel::All().size(), 2u);
  Run(0.4f);
  Tap(*row->DelBtn);
  EXPECT_EQ(InBoxElementViewModel::All().size(), 1u);
}

TEST_F(Inbox, OpensALetterWhereverItIsTapped) {
  const auto letter = InBoxService::CreateInBoxObject(Sent({{"TYPE", "GIVE_AWAY"}, {"COIN", "30"}}));
  player().UpdateInBoxObject(letter);
  Open<InboxView>();
  ASSERT_TRUE(RunUntil([this] { return bool(engine.Find<InBoxElementView>()); }));
  Run(0.4f);
  const auto row = engine.Find<InBoxElementView>();
  for (const Component* place : std::initializer_list<const Component*>{row->Icon.Get(), row->Title.Get()}) {
    Tap(*place);
    Run(0.4f);
    EXPECT_TRUE(screens().GetView<NewsletterPopupView>());
    screens().CloseAllView<IPopupView>();
    Run(0.4f);
  }
}

TEST_F(Inbox, AQuestionMayComeInALaterWeek) {
  Refresh(2);
  player().UserData->SetDaysInstalled(10);
  Refresh(3);
}

TEST_F(Inbox, AQuestionIsAskedUntilItIsAnswered) {
  Refresh(2);
  const auto message = Messages()[0];
  Open<PollPopupView>([&](auto&, auto& popup) { popup.Init(message); });
  PollPopupViewModel& poll = screens().GetView<PollPopupView>()->ViewModel();
  EXPECT_EQ(poll.PollType, PollType::Text);
  poll.OnBtnClicked();
  EXPECT_FALSE(message->IsDeleted) << "Nothing was said yet.";
  poll.OnSelect(1, "No & never");
  poll.OnBtnClicked();
  for (int i = 0; i < 2; ++i) Run(0.4f), screens().CloseAllView<IPopupView>();
  EXPECT_EQ(player().UserData->Gem(), 3);
  EXPECT_EQ(InBoxElementViewModel::All().size(), 1u);
  Refresh(1);
  EXPECT_EQ(Messages()[0]->Poll->PollId, "b");

  WriteWholeFile(registry.folder / "cloud/polls.json", "[]");  // nobody wants to know any more
  Refresh(0);
}

TEST_F(Inbox, AGiftForAFullSewingBoxGoesIntoHerPurse) {
  player().UserData->SetUserLevel(5);
  Service<StylishStashService>() = std::make_shared<StylishStashService>();
  Service<StylishStashService>()->EnableStylishStash = true;
  Service<StylishStashService>()->Setup({{{.Id = 1, .NextId = 1, .Duration = 168, .MinGem = 100, .MaxGem = 500}}, {}});
  player().UserData->SetStashGem(490);
  const auto gift =
      std::make_shared<InBoxPoll>(InBoxPoll{.Choices = {"Thanks"}, .VirtualAmount = 30, .VirtualCurrency = "ss_gem", .PollId = "d"});
  Open<PollPopupView>([&](auto&, auto& popup) {
    popup.Init(std::make_shared<InBoxObject>(InBoxObject{.Id = "Poll_d", .InBoxObjectType = InBoxObjectType::NEWSLETTER, .Poll = gift}));
  });
  screens().GetView<PollPopupView>()->ViewModel().OnBtnClicked();
  EXPECT_EQ(player().UserData->StashGem(), 500);
  ASSERT_EQ(player().UserData->OwedRewards.size(), 1u);
  EXPECT_EQ(player().UserData->OwedRewards[0].Amount, 20);
}

TEST(Polls, PayWhatTheirCodeSays) {
  const struct { const char* code; std::optional<RewardData> reward; } cases[] = {
      {"Coin ", RewardData{RewardType::Coin, 5}}, {"ticket", RewardData{RewardType::Ticket, 5}},
      {"prod", RewardData{RewardType::Product, 1, 5}},
      {"cc", RewardData{RewardType::CollectionCard, 5}}, {"cc_12", RewardData{RewardType::CollectionCard, 5, 12}}, {"cc_x", {}},
      {"spin_3", RewardData{RewardType::SpinWheel, 1, 3}}, {"vip", {}}, {"", {}}};
  for (const auto& [code, reward] : cases) {
    InBoxPoll poll;
    poll.VirtualCurrency = code, poll.VirtualAmount = 5;
    EXPECT_EQ(PollPopupViewModel::RewardOf(poll), reward) << code;
  }
}
