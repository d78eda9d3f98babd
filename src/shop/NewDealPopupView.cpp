#include "shop/NewDealPopupView.h"

#include "base/Needed.h"
#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/DealTheme.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<NewDealPopupView> registered;
static const Sample<NewDealPopupView> sample([](auto& view) { view.ViewModel().Init(DealService::AddNewDealTheme(3)); });

std::string NewDealPopupViewModel::ImagePath() const { return Needed(DealTheme).ImagePath(); }

void NewDealPopupViewModel::OnSeeMoreBtnClicked() {
  DealService::Show(DealTheme);
  UIViewController::Instance().CloseView(this);
}

void NewDealPopupViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this); }

void NewDealPopupView::FinishInit() {
  NewDealPopupViewModel& model = ViewModel();
  DescriptionText->SetText(Format(GlobalNamingText()->DealRelease(), Needed(model.DealTheme).Title()));
  Follow<&NewDealPopupViewModel::ImagePath>(Image, [this] { ImageExtensions::Fill(*Image, 0); });
  OnTap<&NewDealPopupView::SeeMoreBtn>([&model] { model.OnSeeMoreBtnClicked(); });
  OnTap<&NewDealPopupView::CloseBtn>([&model] { model.OnCloseBtnClicked(); });
}
