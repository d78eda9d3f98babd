#include "dressup/BasicIconElementView.h"

#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "ui/AtlasManager.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"

static const Registered<BasicIconElementView> registered;
static const Registered<BrandIconElementView> registeredBrand;
static const Registered<BasicHeaderView> registeredHeader;
static const Registered<DressupCategoryListAdapter> registeredList;
static const Sample<BasicIconElementView> sample([](auto& view) {
  static BasicIconElementViewModel dresses(FilterTag::Category, 1, "Images/2x/Category/category_dresses.etc2.pvr", "Dresses", nullptr);
  view.SetItemData(&dresses, 0);
});

// They are small, and the panel looks empty without them.
static const At<GameMoment::PlayerIsKnown> pictures([] {
  for (const auto& category : Service<AppDataService>()->GetCategory(0))
    if (category->CanDressup) ResourcesManager::Instance()->Load(category->CategoryImagePath(), ResourcesManager::OnLoaded([](bool) {}));
});

BasicIconElementViewModel::BasicIconElementViewModel(const Tovani::KIV::DB::Brand& brand, Action onClicked)
    : BasicIconElementViewModel(FilterTag::Brand, brand.BrandId, brand.BrandImagePath(), brand.LocaleDisplayName(), std::move(onClicked)) {}
BasicIconElementViewModel::BasicIconElementViewModel(const Tovani::KIV::DB::Category& category, Action onClicked)
    : BasicIconElementViewModel(FilterTag::Category, category.CategoryId, category.CategoryImagePath(), category.LocaleDisplayName(),
                                std::move(onClicked)) {}

void BasicIconElementView::ShowItem() {
  UIEffectManager::Instance()->DisableHighlight(*HighlightTarget);
  Name->SetText(ViewModel().ItemName);
  ImageBindAction::OnUnRegister(*Icon);
  ImageBindAction{{}, AtlasManager::Instance()->MainUIAtlas}.OnValueChanged(*Icon, ViewModel().IconName);
  Follow<&BasicIconElementViewModel::Selected>(SelectedImage);
  RegisterBind(ViewModel().Bind<&BasicIconElementViewModel::Highlight>(
      this, [this] { UIEffectManager::Instance()->Highlight(*HighlightTarget, false); }));
  OnTap<&BasicIconElementView::Btn>([this] {
    UIEffectManager::Instance()->DisableHighlight();
    if (const auto& chosen = ViewModel().OnBtnClicked) chosen(ViewModel());
  });
}
