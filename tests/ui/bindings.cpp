#include "engine/ui/LayoutType.h"
#include "tests/ui/RunningGame.h"

namespace {

// One property of each kind that a screen shows.
class RoomViewModel : public BaseViewModel {
 public:
  bool IsLit = false, HasGuests = false, CanLeave = true;
  float Warmth = 0.5f, Progress = 20;
  std::string Name = "Salon", Picture = "gift_box";
  int Chairs = 4;

  template <auto Property, class Value>
  void Set(Value value) {
    this->*Property = std::move(value);
    OnPropertyChanged<Property>();
  }
};

class RoomView : public UIView<RoomViewModel> {
 public:
  Ref<Toggle> Lamp;
  Ref<Slider> Heating;
  Ref<InputField> Sign;
  Ref<ProgressBar> Painting;
  Ref<::Text> ChairCount;
  Ref<Image> Wall;
  Ref<Object> Guests;
  Ref<Button> Door;
  Ref<PopupButton> Bell;
  struct Fields : ViewFields<&RoomView::Lamp, &RoomView::Heating, &RoomView::Sign, &RoomView::Painting, &RoomView::ChairCount,
                             &RoomView::Wall, &RoomView::Guests, &RoomView::Door, &RoomView::Bell> {};
  std::string heard;

  void FinishInit() override {
    Follow<&RoomViewModel::IsLit>(Lamp);
    Follow<&RoomViewModel::Warmth>(Heating);
    Follow<&RoomViewModel::Name>(Sign);
    Follow<&RoomViewModel::Progress>(Painting);
    Follow<&RoomViewModel::Chairs>(ChairCount);
    Follow<&RoomViewModel::Picture>(Wall, [this] { heard += "hung "; });
    Follow<&RoomViewModel::HasGuests>(Guests);
    Follow<&RoomViewModel::HasGuests>(ActiveOf(Bell));
    Follow<&RoomViewModel::CanLeave>(InteractableOf(Door));
    Follow<&RoomViewModel::CanLeave>(InteractableOf(Bell));
    OnChange<&RoomView::Lamp>([this](bool on) { heard += on ? "lit " : "dark "; });
    OnChange<&RoomView::Heating>([this] { heard += "warmer "; });
    OnChange<&RoomView::Sign>([this](const std::string& name) { heard += name + " "; });
    OnTap<&RoomView::Door>([this] { heard += "left "; });
  }
};

const Registered<RoomView> registered;

}  // namespace

TEST_F(RunningGame, WidgetsShowTheirModelAndTellWhatThePlayerDoes) {
  RoomView& room = Open<RoomView>();
  EXPECT_FALSE(room.Lamp->IsOn());
  EXPECT_EQ(room.Heating->Value(), 0.5f);
  EXPECT_EQ(room.Sign->Value(), "Salon");
  EXPECT_EQ(room.Painting->Progress(), 20);
  EXPECT_EQ(room.ChairCount->Value, "4");
  EXPECT_TRUE(room.Wall->Sprite);
  EXPECT_FALSE(room.Guests->ActiveSelf());

  RoomViewModel& model = room.ViewModel();
  model.Set<&RoomViewModel::Chairs>(12);
  model.Set<&RoomViewModel::HasGuests>(true);
  model.Set<&RoomViewModel::CanLeave>(false);
  EXPECT_EQ(room.ChairCount->Value, "12");
  EXPECT_TRUE(room.Guests->ActiveSelf() && room.Bell->Owner().ActiveSelf());
  EXPECT_FALSE(room.Door->Interactable || room.Bell->Button->Interactable);

  room.Lamp->SetOn(true);
  room.Heating->SetValue(0.9f);
  room.Sign->SetValue("Atelier");
  room.Door->Click();  // greyed out
  EXPECT_EQ(room.heard, "hung lit warmer Atelier ");
  room.UnregisterBind();
  room.Lamp->SetOn(false);
  EXPECT_EQ(room.heard, "hung lit warmer Atelier ");
}
