#include "contest/ContestView.h"
#include "data/GlobalNamingText.h"
#include "events/stickers/SampleStickers.h"
#include "events/stickers/StickerAlbumView.h"
#include "events/stickers/StickerCollectionCompleteView.h"
#include "events/stickers/StickerExchangeView.h"
#include "events/stickers/StickerGachaView.h"
#include "events/stickers/StickerIndividualView.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "tests/rewards/StoredGame.h"
#include "ui/UIViewController.h"
#include "ui/widgets/DynamicButton.h"

namespace {

// Two albums of six stickers. The first brings 300 coins and a ticket, the second 5 gems, both together 2500 coins, 60 gems and 5 tickets.
class SampleBook : public RunningGame {
 protected:
  SampleBook() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    SampleStickers::Fill();
    player().SetUserStickerData({});
  }
  UserData& player() { return *Service<UserDataService>()->UserData; }
  StickersService& book() { return *Service<StickersService>().Get(); }
  void Give(std::initializer_list<int> ids) { for (const int id : ids) book().GiveSticker(id); }
  int Owed(RewardType type) {
    int amount = 0;
    for (const OwedReward& owed : player().OwedRewards) amount += owed.Type == type ? owed.Amount : 0;
    return amount;
  }
  Ref<StickerGachaView> Pack() { return screens().GetView<StickerGachaView>(); }

  NewRegistry registry;
};

// Of both albums she lacks one sticker, and the second has paid.
struct KilledCollector : StoredGame {
  static constexpr int Last = 6, Points = 27;
  std::vector<int> Before = {1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 12};

  void Fill() override {
    SampleStickers::Fill();
    Player().SetUserStickerData({Before, "", {2}, false, Points});
  }
  static StickersService& Book() { return *Service<StickersService>().Get(); }
  static int Owed(RewardType type) {
    int sum = 0;
    for (const OwedReward& owed : Player().OwedRewards) sum += owed.Type == type ? owed.Amount : 0;
    return sum;
  }
  void CloseAll() {
    for (int i = 0; i < 10; ++i) Run(0.2f), screens().CloseAllView<BaseViewModel>();
  }
};

}  // namespace

TEST_F(SampleBook, PaysAFullAlbumAndTheFullBookOnce) {
  Give({1, 2, 3, 4, 5});
  EXPECT_FALSE(book().CheckGiveAlbumReward(1));
  Give({6, 6});
  EXPECT_EQ(Owed(RewardType::Coin), 300) << "Owed at once, whatever waits to be shown.";
  EXPECT_EQ(player().UserStickerData().StickerPoints, 1);
  EXPECT_TRUE(book().CheckGiveAlbumReward(1));
  EXPECT_FALSE(book().CheckGiveSeasonReward());
  Give({7, 8, 9, 10, 11, 12});
  EXPECT_EQ(Owed(RewardType::Coin), 2800);
  EXPECT_EQ(Owed(RewardType::Gem), 65);
  EXPECT_FALSE(book().CheckGiveSeasonReward());
}

TEST_F(SampleBook, IsAboutToCloseWhenItsSeasonIsOver) {
  EXPECT_NE(book().GetTimeRemaining(), GlobalNamingText::InUse()->ExpiringSoon());
  TimeManager::Instance()->AddCurrentTimeTemp(24 * 365);  // she has left it open
  EXPECT_EQ(book().GetTimeRemaining(), GlobalNamingText::InUse()->ExpiringSoon());
}

TEST_F(SampleBook, CountsCopiesAndPaysForThem) {
  book().GiveSticker(3, 3);
  EXPECT_EQ(player().UserStickerData().StickerPoints, 0) << "Three of a new one are one.";
  book().GiveSticker(3, 3);
  EXPECT_EQ(player().UserStickerData().StickerPoints, 3);
  EXPECT_EQ(book().GetOwnedStickerCount(3), 2);
  EXPECT_EQ(book().GetTotalOwnedStickers(), 1);
  EXPECT_EQ(book().NotRead(), std::vector{3});
}

TEST_F(SampleBook, CrossesOffWhatWasSeenAndLeavesItsDotForNow) {
  Give({1, 2, 8});
  StickerAlbumView& album = Open<StickerAlbumView>([this](auto&, auto& model) { model.AlbumData = book().AlbumOf(1); });
  Run(0.5f);
  EXPECT_EQ(book().NotRead(), std::vector{8});
  EXPECT_TRUE(album.StickerList->VisibleViews().front()->NewBadge->IsActive());
  album.RightButton->Clicked.Emit();
  Run(0.5f);
  EXPECT_EQ(player().UserStickerData().StickersOwnedNotReadString, "");
}

TEST_F(SampleBook, KeepsItsDotInTheLobbyUntilAllWasSeen) {
  Give({1});
  const auto button = Open<ContestView>().DynamicButtonParent->GetInChildren<DynamicButton>();
  for (const bool isUnread : {true, false}) {
    button->Btn->Click();
    Run(1.5f);
    EXPECT_EQ(button->Badge->IsActive(), isUnread);
    book().RemoveNotReadSticker(1);
  }
}

TEST_F(SampleBook, SaysOfAnEmptyAlbumThatItsSamplesAreOnTheirWay) {
  StickerTables tables = book().Tables();
  std::erase_if(tables.Sticker, [](const auto& sticker) { return sticker->StickerAlbumId == 2; });
  book().Setup(std::move(tables));
  StickerAlbumView& album = Open<StickerAlbumView>([this](auto&, auto& model) { model.AlbumData = book().AlbumOf(1); });
  EXPECT_FALSE(album.OnItsWay->IsActive());
  album.RightButton->Clicked.Emit();
  EXPECT_TRUE(album.OnItsWay->IsActive());
}

// At each moment of the opening, by all ways out. At the end of every frame the pack is either owed or in the book.
TEST_F(SampleBook, GivesAPackOnceHoweverItsScreenIsLeft) {
  for (const float seconds : {0.f, 0.5f, 2.3f, 4.5f, 9.f}) {
    for (const auto& leave : std::initializer_list<std::function<void()>>{
             [this] { Pack()->ClaimAllButton->Clicked.Emit(); }, [this] { Pack()->ViewModel().OnPressBuyMoreButton(); },
             [this] { screens().CloseView(&Pack()->ViewModel()); }}) {
      player().SetUserStickerData({});
      PayOut(TransactionPlace::IAP, {{RewardType::Sticker, 3}});
      Run(0.4f);
      ASSERT_TRUE(Pack());
      Pack()->RevealButton->Clicked.Emit();
      Run(seconds);
      leave();
      for (int frame = 0; frame < 120; ++frame) {
        Run(0.02f);
        ASSERT_EQ(Owed(RewardType::Sticker) + int(player().UserStickerData().StickersOwned.size()), 3);
      }
      EXPECT_FALSE(Pack());
      EXPECT_EQ(Owed(RewardType::Sticker), 0);
    }
  }
}

// The game may end while she looks at them.
TEST_F(SampleBook, FindsTheSameInAPackThatIsOpenedAgain) {
  const auto draw = [this](const char* pack) { return book().GenerateRandomSticker(9, pack); };
  EXPECT_EQ(draw("Pack_1"), draw("Pack_1"));
  EXPECT_NE(draw("Pack_1"), draw("Pack_2"));
  EXPECT_NE(draw(""), draw(""));
}

TEST_F(SampleBook, ShowsASampleOfAPackLargeBeforeItIsHers) {
  PayOut(TransactionPlace::IAP, {{RewardType::Sticker, 3}});
  Run(0.4f);
  Pack()->RevealButton->Clicked.Emit();
  Pack()->SkipButton->Clicked.Emit();
  Run(0.2f);
  Pack()->CardList->VisibleViews().front()->CardButton->Clicked.Emit();
  Run(0.4f);
  const auto alone = screens().GetView<StickerIndividualView>();
  ASSERT_TRUE(alone);
  EXPECT_EQ(alone->ViewModel().StickerData, Pack()->ViewModel().RewardStickers().front());
  EXPECT_TRUE(alone->ActiveGroup->IsActive());
}

TEST_F(SampleBook, OpensOnePackAfterTheOther) {
  for (const int count : {2, 3}) GameManager::Instance()->Give(RewardType::Sticker, count, TransactionPlace::StickerExchange);
  Run(0.4f);
  PayOutWhatIsOwed();
  for (const int count : {2, 3}) {
    ASSERT_TRUE(Pack());
    EXPECT_EQ(Pack()->ViewModel().RewardStickers().size(), std::size_t(count));
    screens().CloseView(&Pack()->ViewModel());
    Run(1);
  }
  EXPECT_FALSE(Pack());
  EXPECT_EQ(player().UserStickerData().StickersOwned.size(), 5u);
}

TEST_F(SampleBook, ExchangesAllOfAnOfferForItsPrice) {
  StickerExchangeView& counter = Open<StickerExchangeView>();
  Run(0.5f);
  EXPECT_FALSE(counter.OfferList->VisibleViews().front()->button->Interactable);
  player().SetUserStickerData({{}, "", {}, false, 27});
  Run(1.1f);
  EXPECT_TRUE(counter.OfferList->VisibleViews().front()->button->Interactable) << "Buttons also come from elsewhere.";
  for (int tap = 0; tap < 3; ++tap) counter.ViewModel().OnPressBuy(4);
  EXPECT_EQ(player().UserStickerData().StickerPoints, 7);
  EXPECT_EQ(player().Ticket(), 2);
  EXPECT_EQ(player().Gem(), 10);
  counter.ViewModel().OnPressBuy(1);
  Run(0.5f);
  EXPECT_EQ(player().UserStickerData().StickerPoints, 1);
  EXPECT_TRUE(Pack());
}

TEST_F(KilledCollector, IsPaidOnceForTheAlbumAndTheBook) {
  KillAtAnyMoment([this] { Book().GiveSticker(Last), CloseAll(); }, [&] {
    const int isThere = Book().GetOwnedStickerCount(Last);
    EXPECT_EQ(Book().IsAlbumRewardCollected(1), isThere > 0);
    EXPECT_EQ(Player().UserStickerData().SeasonRewardsClaimed, isThere > 0);
    EXPECT_EQ(Player().Coin() + Owed(RewardType::Coin), (300 + 2500) * isThere);
  });
  EXPECT_EQ(Player().Coin(), 2800) << "when nobody kills it";
}

// Two offers: 10 gems with some tickets for 20 points, and a pack for 6.
TEST_F(KilledCollector, GetsWhatSheHasExchangedOnce) {
  Before = {1, 2, 7, 8};  // a pack fills no album
  const auto evening = [this] {
    StickerExchangeViewModel counter;
    for (const int offer : {4, 1}) counter.OnPressBuy(offer), engine.Step(0);
    CloseAll();
  };
  KillAtAnyMoment(evening, [&] {
    const int owned = int(Player().UserStickerData().StickersOwned.size()), spare = owned - Book().GetTotalOwnedStickers();
    const int stickers = owned - int(Before.size()) + Owed(RewardType::Sticker), gems = Player().Gem();
    EXPECT_TRUE((gems == 0 || gems == 10) && (stickers == 0 || stickers == 3)) << gems << ' ' << stickers;
    EXPECT_EQ(Player().UserStickerData().StickerPoints, Points - 2 * gems - 2 * stickers + spare);
  });
  EXPECT_EQ(Player().UserStickerData().StickersOwned.size(), Before.size() + 3) << "when nobody kills it";
}
