#pragma once
#include "dressup/DressupElementView.h"
#include "dressup/FigureInHand.h"
#include "dressup/ProductScreens.h"
#include "shop/CurrencyDisplayView.h"
#include "startup/Entrance.h"

// One product, or all of a look: the player sees it on her, buys it, borrows it or earns a discount.
class ProductPreviewViewModel : public BaseViewModel {
 public:
  using Product = std::shared_ptr<Tovani::KIV::DB::Product>;
  using Products = std::vector<Product>;
  using Tiles = std::vector<std::shared_ptr<DressupElementViewModel>>;
  using Action = std::function<void()>;

  // With her, in all of it, before the place of that picture; or beside the screen that has her. The action runs when the
  // player has bought or borrowed something.
  void Init(int zoomLevel, std::string bgPath, const Products& products, bool showAvatar, Action onBuyRentProductComplete);
  void Init(const Products& products, bool showAvatar, Action onComplete) { Init(0, "", products, showAvatar, std::move(onComplete)); }
  void Init(Product product, bool showAvatar, Action onComplete);
  void Close() override;

  // Beside the screen in which she tries it on.
  static void OpenBesideHer(const Product& product, Action onComplete);

  const Tiles& ProductVMList() const { return tiles_; }
  const Product& SelectedProduct() const { return selected_; }  // none: the list shows
  bool ShowAvatar() const { return showAvatar_; }
  int FirstZoomLevel() const { return firstZoomLevel_; }

  bool CanBuy() const { return selected_ && !selected_->IsOwnedOrRented(); }
  bool HasDiscount() const { return selected_ && selected_->ProductId == discounted_; }
  int Price() const { return HasDiscount() ? selected_->DiscountedCost : selected_->Amount; }
  bool CanEarnDiscount() const { return CanBuy() && AdLoaded && selected_->Amount > 0; }
  bool CanBorrow() const;

  void OnBackClicked();  // to the list, if there is one
  void OnBuyBtnClicked();
  void OnRentWatcdAdBtnClicked();
  void OnDiscountWatcdAdBtnClicked();
  void OnBookmarkBtnClicked() { selected_->ToggleBookmark(); }

  bool AdLoaded = false;   // there is a film to watch, or the player needs none
  bool AdWatched = false;  // one discount for each purchase

 private:
  void Select(Product product) { selected_ = std::move(product), OnPropertyChanged<&ProductPreviewViewModel::SelectedProduct>(); }
  void DressHer(std::string bgPath, const Products& products);
  void OnWearingButtonClicked(const DressupElementViewModel& tile);
  void OnBought(const Product& product, int price);
  void OnBorrowed();
  void OnDiscountAdWatched(const Product& product);
  static void Watch(Action onWatched);

  Tiles tiles_;
  Product selected_;
  int discounted_ = 0;  // the product that the player has earned a discount on
  int firstZoomLevel_ = 0;
  bool showAvatar_ = false;
  Action onComplete_;
};

class ProductPreviewView : public UIView<ProductPreviewViewModel>, public IProductPreview, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::RectTransform> Positioner;
  Ref<Button> BackBtn, ExpandBtn;
  Ref<::RectTransform> ExpandBtnImage;
  Ref<Object> ToolLayout;
  Ref<Button> ZoomBtn;

  Ref<Object> MultiProductLayout;
  Ref<DressupElementListAdapter> ProductListView;

  Ref<Object> SingleProductLayout;
  Ref<Image> ProductIcon, ProductBrand, ProductBookmark;
  Ref<::Text> ProductName, ProductSeason, TagText;
  Ref<Object> NewTag;
  Ref<Button> BookmarkBtn, BuyBtn, WatcdAdBtn, WatchRentAdBtn;
  Ref<::Text> WatchAdDescription;
  Ref<::CurrencyDisplayView> CurrencyDisplayView;
  struct Fields : ViewFields<
      &ProductPreviewView::Positioner, &ProductPreviewView::BackBtn, &ProductPreviewView::ExpandBtn, &ProductPreviewView::ExpandBtnImage,
      &ProductPreviewView::ToolLayout, &ProductPreviewView::ZoomBtn, &ProductPreviewView::MultiProductLayout,
      &ProductPreviewView::ProductListView, &ProductPreviewView::SingleProductLayout, &ProductPreviewView::ProductIcon,
      &ProductPreviewView::ProductBrand, &ProductPreviewView::ProductBookmark, &ProductPreviewView::ProductName,
      &ProductPreviewView::ProductSeason, &ProductPreviewView::TagText, &ProductPreviewView::NewTag, &ProductPreviewView::BookmarkBtn,
      &ProductPreviewView::BuyBtn, &ProductPreviewView::WatcdAdBtn, &ProductPreviewView::WatchRentAdBtn,
      &ProductPreviewView::WatchAdDescription, &ProductPreviewView::CurrencyDisplayView> {};

  void FinishInit() override;
  void MovePanel(float position) override;
  bool HasBackButton() const override { return true; }
  void GoBack() override { ViewModel().OnBackClicked(); }

 private:
  void BindFigure();
  void BindButtons();
  void ShowProduct(const Tovani::KIV::DB::Product& product);
  void ShowBookmark();
  void ShowOffer(const Tovani::KIV::DB::Product& product);

  FigureInHand figure_;
  Tween sliding_;
};
