#include <gtest/gtest.h>

#include <thread>

#include "core/NotifyProperty.h"
#include "engine/loop/Engine.h"

namespace {

struct Bell : Component {
  std::function<void()> ringing;
};

class WalletViewModel : public NotifyPropertyBase {
 public:
  int Coin() const { return coin_; }
  void SetCoin(int coin) { coin_ = coin; OnPropertyChanged<&WalletViewModel::Coin>(); }
  bool ReloadUndoBtn = false;  // a mere trigger
 private:
  int coin_ = 0;
};

struct WalletView : NotifyPropertyBehaviour {
  Ref<Bell> Door;
  std::string seen;
};

class Notify : public testing::Test {
 protected:
  Engine engine;
  WalletViewModel wallet;
  WalletView& view = engine.Scene().AddChild("view").Add<WalletView>();
  WalletView& other = engine.Scene().AddChild("other").Add<WalletView>();
  auto Noting(WalletView& who, std::string mark) { return [&who, mark](int coins) { who.seen += mark + std::to_string(coins) + " "; }; }
};

}  // namespace

template <> struct CustomBinding<Bell> {
  static void BindOnSelfChange(Bell& bell, Mortal*, std::function<void()> action) { bell.ringing = std::move(action); }
  static void OnValueChanged(Bell& bell, int, const std::function<void()>& shown) { if (bell.ringing) bell.ringing(); if (shown) shown(); }
  static void OnUnRegister(Bell& bell) { bell.ringing = nullptr; }
};

TEST_F(Notify, ListenersHearChangesUntilTheyUnregister) {
  view.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&view, Noting(view, "a")), RunOnce);
  other.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&other, Noting(other, "x")));
  view.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&view, Noting(view, "b")));
  wallet.SetCoin(5);
  EXPECT_EQ(view.seen, "a0 a5 b5 ");
  view.UnregisterBind();
  wallet.SetCoin(6);
  EXPECT_EQ(view.seen, "a0 a5 b5 ");
  EXPECT_EQ(other.seen, "x5 x6 ");
  other.Owner().Destroy();
  wallet.SetCoin(7);
  EXPECT_EQ(other.seen, "x5 x6 ");
}

TEST_F(Notify, OneRemovalDropsAllOfAListenerOnThatProperty) {
  const Binding first = wallet.Bind<&WalletViewModel::Coin>(&view, Noting(view, "a"));
  wallet.Bind<&WalletViewModel::Coin>(&other, Noting(other, "x"));
  wallet.Bind<&WalletViewModel::Coin>(&view, Noting(view, "b"));
  wallet.Bind<&WalletViewModel::ReloadUndoBtn>(&view, [this] { view.seen += "undo "; });
  INotifyPropertyBase::RemoveBind(first);
  wallet.SetCoin(1);
  wallet.OnPropertyChanged<&WalletViewModel::ReloadUndoBtn>();
  EXPECT_EQ(view.seen, "undo ");
  EXPECT_EQ(other.seen, "x1 ");
}

TEST_F(Notify, AListenerThatLeavesOrFailsKeepsNothingFromTheNext) {
  view.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&view, [this](int) { view.Close(); }));
  const auto fail = [](int) { throw std::runtime_error("no widget"); };
  other.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&other, fail));
  other.RegisterBind(wallet.Bind<&WalletViewModel::Coin>(&other, Noting(other, "x")));
  wallet.SetCoin(1);
  EXPECT_EQ(other.seen, "x1 ");
  wallet.SetCoin(2);
  EXPECT_EQ(other.seen, "x1 x2 ");
}

TEST_F(Notify, AChangeFromAWorkerArrivesOnTheMainThread) {
  wallet.Bind<&WalletViewModel::Coin>(&view, Noting(view, ""));
  std::thread([&] { wallet.SetCoin(3); }).join();
  EXPECT_EQ(view.seen, "");
  engine.Step(0);
  EXPECT_EQ(view.seen, "3 ");
}

TEST_F(Notify, OwnWidgetsAreBoundToTheirEventAndReleased) {
  view.Door = &engine.Scene().AddChild("door").Add<Bell>();
  view.RegisterBind(view.Bind<&WalletView::Door>(&view, [this] { view.seen += "ding "; }));
  view.Door->ringing();
  wallet.Bind<&WalletViewModel::Coin>(&other, view.Door);
  wallet.SetCoin(1);
  EXPECT_EQ(view.seen, "ding ding ");
  view.Close();
  EXPECT_FALSE(view.Door->ringing);
}

TEST_F(Notify, ANotifierMayGoInTheMiddleOfItsOwnChange) {
  auto shortLived = std::make_unique<WalletViewModel>();
  view.RegisterBind(shortLived->Bind<&WalletViewModel::Coin>(&view, [&](int) { shortLived.reset(); }));
  shortLived->Bind<&WalletViewModel::Coin>(&view, Noting(view, "never"));
  shortLived->SetCoin(1);
  EXPECT_EQ(view.seen, "");
  view.UnregisterBind();
}
