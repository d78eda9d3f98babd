#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "engine/ui/Template.h"
#include "tests/ui/RunningGame.h"
#include "ui/lists/ElementListAdapter.h"

// All that a new popup takes: a title, a list, two buttons, and its layout.

namespace {

class GuestViewModel : public UICollectionViewModel {
 public:
  explicit GuestViewModel(std::string name) : Name(std::move(name)) {}
  std::string Name;
};

class GuestView : public UICollectionView<GuestViewModel> {
 public:
  Ref<::Text> Name;
  struct Fields : ViewFields<&GuestView::Name> {};

  void ShowItem() override { Follow<&GuestViewModel::Name>(Name); }
};
class GuestList : public ElementListAdapter<GuestView> {};

class GuestListViewModel : public BaseViewModel {
 public:
  std::vector<std::shared_ptr<GuestViewModel>> Guests;
  std::function<void(bool isInvited)> OnAnswer;

  void Answer(bool isInvited) {
    OnAnswer(isInvited);
    UIViewController::Instance().CloseView(this);
  }
};

class GuestListView : public UIView<GuestListViewModel>, public IPopupView {
 public:
  Ref<GuestList> Guests;
  Ref<PopupButton> YesBtn, NoBtn;
  struct Fields : ViewFields<&GuestListView::Guests, &GuestListView::YesBtn, &GuestListView::NoBtn> {};

  void FinishInit() override {
    Follow<&GuestListViewModel::Guests>(Guests);
    OnTap<&GuestListView::YesBtn>([this] { ViewModel().Answer(true); });
    OnTap<&GuestListView::NoBtn>([this] { ViewModel().Answer(false); });
  }
};

const Registered<GuestView> registeredRow;
const Registered<GuestList> registeredList;
const Registered<GuestListView> registered;

constexpr const char* RowLayout = R"({
  "size": [772, 110], "Image": { "Style": "cell" },
  "children": [ { "name": "Name", "anchor": "stretch", "margins": [40, 0, 40, 0], "Text": { "Style": "strong" } } ] })";

constexpr const char* PopupLayout = R"({
  "frame": "popup",
  "children": [ { "name": "Card", "children": [
    { "name": "Title", "Text": { "Value": "Who sits in front?", "Style": { "like": "heading", "size": 72, "align": "Center" } } },
    { "name": "Guests", "GuestList": { "Spacing": 16 }, "LayoutElement": { "MinHeight": 600, "FlexibleWidth": 1 } },
    { "name": "YesBtn", "Button": { "Caption": "Invite" }, "LayoutElement": { "MinHeight": 120, "FlexibleWidth": 1 } },
    { "name": "NoBtn", "Button": { "Style": "secondary", "Caption": "Later" },
      "LayoutElement": { "MinHeight": 120, "FlexibleWidth": 1 } } ] } ] })";

std::string LayoutOf(std::string_view name) {
  if (name == "GuestView") return RowLayout;
  if (name == "GuestListView") return PopupLayout;
  return ReadWholeFile(ContentFile("layouts") / std::string(name).append(".json")).value_or("");
}

class ListPopup : public RunningGame {
 protected:
  ListPopup() { Templates::SetSource(&LayoutOf); }
  ~ListPopup() override { Templates::SetSource(nullptr); }
};

}  // namespace

TEST_F(ListPopup, ShowsItsRowsAndTakesAnAnswer) {
  EXPECT_EQ(Templates::Faults("GuestListView"), std::vector<std::string>());
  std::string answer;
  const Ref<GuestListView> popup = &Open<GuestListView>([&](auto&, auto& model) {
    for (const char* name : {"Ada", "Bo", "Cleo"}) model.Guests.push_back(std::make_shared<GuestViewModel>(name));
    model.OnAnswer = [&](bool isInvited) { answer += isInvited ? "invited " : "later "; };
  });
  Run(0.4f);
  ASSERT_EQ(popup->Guests->VisibleItems().size(), 3u);
  EXPECT_EQ(popup->Guests->VisibleItem(1)->Root->Get<GuestView>()->Name->Value, "Bo");
  Tap(*popup->YesBtn);
  Tap(*popup->NoBtn);
  EXPECT_EQ(answer, "invited ");
  Run(0.4f);
  EXPECT_FALSE(popup);
}
