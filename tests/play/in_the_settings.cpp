#include <gtest/gtest.h>

#include "engine/loop/Engine.h"
#include "player/ServerCloudDatabase.h"
#include "player/screens/PrivacyPopupView.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "startup/BubbleMessageView.h"
#include "support/SupportLetterView.h"
#include "tests/play/Person.h"
#include "ui/UIViewController.h"

// Whatever mail program this machine has.
static void ReadLettersHere() {
  Service<CustomerService>()->ShowEmailComposer = [](const SupportMail& mail) {
    UIViewController::Instance().LoadView<SupportLetterView>([mail](auto&, auto& letter) { letter.Init(mail); });
  };
}

// She wants it quiet, reads Chinese for a while, writes to the House, and keeps her wardrobe under her address.
TEST(Evening, InTheSettings) {
  Person ann;
  ann.PlayFirstStage();
  ann.WaitFor("A Table on the Terrace");
  ann.Tap("SettingBtn");
  ann.Tap("Notifications");
  ann.Tap("Voting opens");
  ann.Tap("BackBtn");
  ann.Tap("More Setting");
  ann.Tap("Sign into Existing Account");
  ann.Tap("Keep this account");
  ann.Tap("BackMainSettingBtn");
  ann.Tap("Sound");
  EXPECT_FALSE(SoundManager::Instance()->CanPlaySound);
  ann.Tap("Language");
  ann.Tap("中文(繁體)");
  ann.WaitFor("替她打扮");
  ann.WaitFor("露台上的座位");
  ann.Tap("SettingBtn");
  ann.WaitFor("設定");
  EXPECT_FALSE(SoundManager::Instance()->CanPlaySound);
  ReadLettersHere();
  ann.Tap("寫信給我們");
  ann.Write("Written", "帽盒裡沒有帽子。");
  ann.Tap("寄出");
  ann.Tap("建立帳號");
  ann.Tap("保持訪客身分");
  ann.Tap("語言");
  ann.Tap("English");
  ann.WaitFor("Dress her");

  ann.Tap("SettingBtn");
  ann.Tap("Create account");
  ann.Tap("Continue with E-mail");
  ann.Write("Email", "ann@example.com");
  ann.Tap("BtnCreateEmail");
  ann.Write("Password", "pass word 1");
  ann.Tap("BtnCreateEmail");
  ann.Tap("Okay");
  ann.WaitFor("Account: E-mail");
  ann.Tap("Sign out");
  ann.Tap("BtnSignOut");
  ann.Tap("SIGN OUT");

  ann.Tap("I have an account");
  ann.Write("Email", "ann@example.com");
  ann.Write("Password", "pass word 1");
  ann.Tap("Sign in");
  ann.WaitFor("3100");  // her coins
  ann.WaitFor("Dress her");
}

// Her machine speaks Chinese, and so does the game, from the first word.
TEST(Evening, InTheLanguageOfTheDevice) {
  setenv("LC_ALL", "zh_TW.UTF-8", true);
  Person ann;
  ann.Tap("我有帳號");
  ann.Write("Email", "ann@example.com");
  ann.Write("Password", "pass word 1");
  ann.Tap("登入");
  ann.WaitFor("登入失敗: 沒有帳號使用這個地址，請再看一下。");
  ann.Tap("好");
  ann.Tap("保持訪客身分");
  ann.Tap("條款與隱私");
  EXPECT_TRUE(ann.WaitUntil([] {
    const auto terms = UIViewController::Instance().GetView<PrivacyPopupView>();
    return terms && terms->Text->Value.starts_with("本館");
  }));
  ann.Tap("好");
  ann.Tap("以訪客身分遊玩");
  for (int film = 0; film < 3; ++film) ann.Tap("NextBtn");
  ann.WaitFor("開始吧");
  ServerCloudDatabase::OnOvertaken();
  EXPECT_TRUE(ann.WaitUntil([] {  // it is in nobody's way: taps go through
    const auto bubble = Engine::Instance().Scene().GetInChildren<BubbleMessageView>(false);
    return bubble && bubble->Msg->Value == "你剛剛在別的裝置上玩過。這裡的一切都和你離開時一樣。";
  }));
  unsetenv("LC_ALL");
}
