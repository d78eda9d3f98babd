#pragma once
#include "engine/ui/Image.h"
#include "ui/lists/ElementListAdapter.h"
#include "ui/lists/ElementRows.h"

class UserData;

// A line of a player's statistics.
class ProfileInfoElementViewModel : public UICollectionViewModel {
 public:
  using All = std::vector<std::shared_ptr<ProfileInfoElementViewModel>>;
  static All StatisticsOf(const UserData& player);  // as far as there is something to tell

  ProfileInfoElementViewModel(std::string title, std::string value, std::string iconName)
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
class ProfileInfoRows : public ElementRows<ProfileInfoElementView> {};  // as high as its lines
