#pragma once
#include "engine/ui/Image.h"
#include "ui/lists/ElementListAdapter.h"

// A line of the player's statistics.
class ProfileInfoElementViewModel : public UICollectionViewModel {
 public:
  ProfileInfoElementViewModel(std::string title, std::string value, std::string iconName = "")
      : Title(std::move(title)), Value(std::move(value)), IconName(std::move(iconName)) {}
  const std::string Title, Value, IconName;
};

class ProfileInfoElementView : public UICollectionView<ProfileInfoElementViewModel> {
 public:
  Ref<::Text> Title, Value;
  Ref<Image> Icon;
  struct Fields : ViewFields<&ProfileInfoElementView::Title, &ProfileInfoElementView::Value, &ProfileInfoElementView::Icon> {};

  void ShowItem() override;
};

class ProfileInfoListAdapter : public ElementListAdapter<ProfileInfoElementView> {};
