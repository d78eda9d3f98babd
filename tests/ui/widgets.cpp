#include <gtest/gtest.h>

#include "engine/data/Texture.h"
#include "engine/loop/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Template.h"
#include "shell/MainScene.h"
#include "shell/TimeManager.h"
#include "ui/UIViewController.h"
#include "ui/widgets/CameraShutter.h"
#include "ui/widgets/DynamicButton.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/GenericSetTMP.h"
#include "ui/widgets/LoadingIconAnimation.h"
#include "ui/widgets/PopupButton.h"
#include "ui/widgets/SelectButton.h"
#include "ui/widgets/SimpleInfoBubble.h"
#include "ui/widgets/SliderWithText.h"
#include "ui/widgets/StarController.h"

class Widgets : public testing::Test {
 protected:
  Widgets() {
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
  }
  template <class T>
  T& Make() {
    return *Templates::Find(NameOfType<T>())->CopyTo(UIViewController::Instance().GetLayer(UILayer::Top)).template Get<T>();
  }

  Engine engine;
};

TEST_F(Widgets, APopupButtonShowsItsIconWhenThereIsOne) {
  PopupButton& button = Make<PopupButton>();
  engine.Step(0);
  EXPECT_FALSE(button.Image->Owner().IsActive());
  button.Image->SetSprite(std::make_shared<Sprite>());
  engine.Step(0);
  EXPECT_TRUE(button.Image->Owner().IsActive());
}

TEST_F(Widgets, ASelectButtonTogglesBeforeItTells) {
  SelectButton& button = Make<SelectButton>();
  button.BackgroundSelectedColor = {1, 0, 0, 1};
  std::string heard;
  const auto note = [&](SelectButton& one) { heard += one.IsSelected ? "on " : "off "; };
  button.Init(3, "Hats", "", note);
  button.Init(4, "Bags", "", note);  // refused
  EXPECT_EQ(button.Index, 3);
  button.Btn->Click();
  EXPECT_NE(button.Background->Color, button.BackgroundSelectedColor);
  engine.Step(0);
  EXPECT_EQ(button.Background->Color, button.BackgroundSelectedColor);
  button.Btn->Click();
  button.Set(true);
  EXPECT_EQ(heard, "on off ");
}

TEST_F(Widgets, ADynamicButtonSaysHowMuchTimeIsLeft) {
  DynamicButton& button = Make<DynamicButton>();
  int clicks = 0;
  button.Init("wheel", "gem", [&] { ++clicks; });
  EXPECT_FALSE(button.TimerContainer->ActiveSelf());
  button.UpdateBadge(2);
  EXPECT_TRUE(button.Badge->ActiveSelf());
  button.Btn->Click();
  EXPECT_FALSE(button.Badge->ActiveSelf());
  EXPECT_EQ(clicks, 1);
  button.Init("wheel", "gem", nullptr, TimeSpan::FromSeconds(-5));
  EXPECT_TRUE(button.TimerContainer->ActiveSelf());
  EXPECT_EQ(button.TimerText->Value, "ExpiringSoon");
}

TEST_F(Widgets, ADynamicButtonHasABadgeWhileSomethingWaits) {
  DynamicButton& button = Make<DynamicButton>();
  button.Init("wheel", "gem", nullptr);
  bool isWaiting = true;
  button.ShowBadgeWhile([&] { return isWaiting; });
  for (const bool waits : {true, false, true}) {
    isWaiting = waits;
    TimeManager::Instance()->OnGameTimeTick.Emit();
    EXPECT_EQ(button.Badge->ActiveSelf(), waits);
  }
}

TEST_F(Widgets, ASliderCountsWhileItFills) {
  SliderWithText& slider = Make<SliderWithText>();
  slider.SetProgress(3, 10);
  EXPECT_EQ(slider.ProgressText->Value, "3/10");
  EXPECT_FLOAT_EQ(slider.Slider->NormalizedValue(), 0.3f);
  EXPECT_FALSE(slider.Slider->IsInteractable());  // it is there to be read
  bool finished = false;
  slider.AutoRun(0, 12, 12, [&] { finished = true; }, 0.3f);
  engine.Step(0.25f);
  EXPECT_EQ(slider.ProgressText->Value, "0/12");
  engine.Step(0.5f);
  EXPECT_GT(slider.Slider->Value(), 3);
  EXPECT_FALSE(finished);
  engine.Step(0.6f);
  EXPECT_EQ(slider.ProgressText->Value, "12/12");
  EXPECT_TRUE(finished);
}

TEST_F(Widgets, TheShutterClosesHoldsAndOpens) {
  CameraShutter& shutter = Make<CameraShutter>();
  shutter.CloseSpeed = shutter.HoldTime = shutter.OpenSpeed = 0.25f;
  shutter.ShutterValue = 0.5f;
  shutter.ShutterLeft->FillAmount = shutter.ShutterRight->FillAmount = 0;
  std::string heard;
  shutter.DoShut([&] { heard += "closed "; }, [&] { heard += "done "; });
  engine.Step(0.375f);
  EXPECT_FLOAT_EQ(shutter.ShutterRight->FillAmount, 0.5f);
  EXPECT_EQ(heard, "");
  engine.Step(0.25f);
  EXPECT_EQ(heard, "closed ");
  EXPECT_LT(shutter.ShutterLeft->FillAmount, 0.5f);
  engine.Step(0.25f);
  EXPECT_FLOAT_EQ(shutter.ShutterLeft->FillAmount, 0);
  EXPECT_EQ(heard, "closed done ");
}

TEST_F(Widgets, StarsLightOneAfterTheOther) {
  StarController& rating = Make<StarController>();
  const auto lit = [&](std::size_t star) { return rating.StarList.at(star)->Owner().GetInChildren<CanvasGroup>(); };
  rating.OnShow(1.5f);
  EXPECT_EQ(lit(1)->Get<Image>()->FillAmount, 0.5f);
  EXPECT_EQ(lit(1)->Alpha, 1);
  EXPECT_EQ(lit(2)->Alpha, 0);

  int ends = 0;
  rating.OnAnimate(0, [&] { ++ends; });
  EXPECT_EQ(ends, 1);
  rating.OnAnimate(2, [&] { ++ends; });
  EXPECT_EQ(lit(1)->Get<Image>()->FillAmount, 1);
  for (int i = 0; i < 5; ++i) engine.Step(0.1f);
  EXPECT_EQ(lit(0)->Owner().LocalScale().x, 1);
  EXPECT_LT(lit(1)->Owner().LocalScale().x, 1);
  EXPECT_EQ(ends, 1);
  for (int i = 0; i < 5; ++i) engine.Step(0.1f);
  EXPECT_EQ(ends, 2);
}

TEST_F(Widgets, ABubblePointsSomewhereAndGoesByItself) {
  const Ref<SimpleInfoBubble> tapped(&Make<SimpleInfoBubble>()), left(&Make<SimpleInfoBubble>());
  tapped->Setup("Not yet", 1);
  EXPECT_TRUE(tapped->arrows[1]->ActiveSelf());
  EXPECT_FALSE(tapped->arrows[0]->ActiveSelf());
  tapped->Get<Button>()->Click();
  EXPECT_FALSE(tapped);
  for (int i = 0; i < 50 && left; ++i) engine.Step(0.1f);
  EXPECT_FALSE(left);
}

TEST_F(Widgets, TheLoadingRingFillsOneWayAndEmptiesTheOther) {
  LoadingIconAnimation& ring = Make<LoadingIconAnimation>();
  ring.animationDuration = 1;
  engine.Step(0.5f);
  EXPECT_FLOAT_EQ(ring.loadingIcon->FillAmount, 0.5f);
  EXPECT_TRUE(ring.loadingIcon->FillClockwise);
  engine.Step(1.25f);
  EXPECT_LT(ring.loadingIcon->FillAmount, 0.5f);
  EXPECT_FALSE(ring.loadingIcon->FillClockwise);
}

TEST_F(Widgets, RepeatedItemsTakeAsManyPicturesAndTextsAsTheyHaveRoomFor) {
  const std::vector<std::string> words{"Silk", "Lace", "Tulle"};
  const auto text = [&] { return Ref<Text>(&engine.Scene().AddChild("text").Add<Text>()); };
  GenericSetTMP& labels = engine.Scene().AddChild("labels").Add<GenericSetTMP>();
  labels.texts = {text(), text()};
  labels.SetText(words);
  EXPECT_EQ(labels.texts[0]->Value + labels.texts[1]->Value, "SilkLace");

  std::string pressed;
  const auto fill = [&](auto& button, auto& picture, auto content) {
    button.id = words[pressed.empty() ? 0 : 1];
    button.images = {&picture};
    button.tmpTexts = {text()};
    button.Set([&](const std::string& id) { pressed += id; }, std::vector{content, content}, words);
    button.SetTextsColor({1, 0, 0, 1});
    EXPECT_EQ(button.tmpTexts[0]->Value, "Silk");
    EXPECT_EQ(button.tmpTexts[0]->Color, Color(1, 0, 0, 1));
    button.OnPressButton();
  };
  Object& card = engine.Scene().AddChild("card");
  const auto sprite = std::make_shared<Sprite>();
  fill(card.Add<GenericButtonWithImageTexts>(), card.Add<Image>(), sprite);
  const auto texture = Texture::Create(2, 2);
  RawImage& photo = engine.Scene().AddChild("photo").Add<RawImage>();
  fill(photo.Owner().Add<GenericButtonWithRawImageTexts>(), photo, texture);
  EXPECT_EQ(card.Get<Image>()->Sprite, sprite);
  EXPECT_EQ(photo.Texture, texture);
  EXPECT_EQ(pressed, "SilkLace");
}
