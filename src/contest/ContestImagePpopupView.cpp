#include "contest/ContestImagePpopupView.h"

#include "base/Parse.h"
#include "challenges/CareerInfo.h"
#include "challenges/CareerService.h"
#include "contest/LookPreview.h"
#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "engine/ui/LayoutType.h"
#include "messages/ContestEntityInfo.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/Sample.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

static const Registered<ContestImagePpopupView> registered;
static const Sample<ContestImagePpopupView> sample([](auto& view) {
  view.ViewModel().Init(ContestEntityInfo{.contest_name = "Rain on the Boulevard", .image_path = "Images/Contest/13601.jpg", .rank = "12"});
});

void ContestImagePpopupViewModel::Init(const ContestEntityInfo& info) {
  ContestName = info.contest_name, ImagePath = info.image_path;
  rank_ = ParseInt(info.rank).value_or(0), resultDate_ = info.vote_ends_date;
  untilThen_ = GlobalNamingText()->TheSubmitResultReleaseDate();
  zoomLevel_ = info.zoom_level, background_ = info.bg_path, productIds_ = info.equipment_meta.EquippedProducts;
}

void ContestImagePpopupViewModel::Init(const CareerInfo& info) {
  ImagePath = Service<CareerService>()->PhotoOf(info), productIds_ = info.WearIdList;
  const auto career = Service<CareerService>()->GetCareer(info.CareerId);
  if (!career) return;
  ContestName = career->Title();
  if (info.Status == CareerStatus::COMPLETED) rank_ = info.GetRank();
  resultDate_ = info.ResultDate, untilThen_ = GlobalNamingText()->ResultComingSoon();
  zoomLevel_ = career->OptionalZoomLevel, background_ = career->FashionPath();
}

std::string ContestImagePpopupViewModel::Rank() const {
  if (rank_ > 0) return Format("{0} {1}", GlobalNamingText()->Rank(), rank_);
  const std::string left = TimeLeft(resultDate_);
  return left.empty() ? GlobalNamingText()->CareerResultMsg() : Format(untilThen_, left);
}

bool ContestImagePpopupViewModel::EnableViewBtn() const { return LookPreview::CanOpen(productIds_); }

// She needs the stage to herself: nobody goes back to where they came from.
void ContestImagePpopupViewModel::OnBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  OnClosed.Clear();
  OnClosed +=
      [zoomLevel = zoomLevel_, background = background_, products = productIds_] { LookPreview::Open(zoomLevel, background, products); };
  UIViewController::Instance().CloseView(this, true);
}

void ContestImagePpopupView::FinishInit() {
  ContestImagePpopupViewModel& model = ViewModel();
  OnTap<&ContestImagePpopupView::CloseBtn>([&model] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    UIViewController::Instance().CloseView(&model, true);
  });
  OnTap<&ContestImagePpopupView::Btn>([&model] { model.OnBtnClicked(); });
  Btn->Interactable = model.EnableViewBtn();
  ContestName->SetText(model.ContestName);
  Follow<&ContestImagePpopupViewModel::Rank>(Rank);
  RawImageBindAction().OnValueChanged(*Image, model.ImagePath, [this] { ImageExtensions::Fill(*Image); });
}
