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

namespace {

std::string RankText(int rank) { return Format("{0} {1}", GlobalNamingText::InUse()->Rank(), rank); }

}  // namespace

void ContestImagePpopupViewModel::Init(const ContestEntityInfo& info) {
  const auto texts = GlobalNamingText();
  const int rank = ParseInt(info.rank).value_or(0);
  const std::string left = TimeLeft(info.vote_ends_date);
  ContestName = info.contest_name, ImagePath = info.image_path;
  if (rank > 0) Rank = RankText(rank);
  else Rank = left.empty() ? texts->CareerResultMsg() : Format(texts->TheSubmitResultReleaseDate(), left);
  zoomLevel_ = info.zoom_level, background_ = info.bg_path, productIds_ = info.equipment_meta.EquippedProducts;
}

void ContestImagePpopupViewModel::Init(const CareerInfo& info) {
  const auto texts = GlobalNamingText();
  ImagePath = Service<CareerService>()->PhotoOf(info), productIds_ = info.WearIdList;
  const auto career = Service<CareerService>()->GetCareer(info.CareerId);
  if (!career) return;
  ContestName = career->Title();
  if (info.Status == CareerStatus::COMPLETED) Rank = RankText(info.GetRank());
  else Rank = career->IsWaitingForResult() ? texts->ResultComingSoon() : texts->CareerResultMsg();
  zoomLevel_ = career->OptionalZoomLevel, background_ = career->FashionPath();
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
  Rank->SetText(model.Rank);
  RawImageBindAction().OnValueChanged(*Image, model.ImagePath, [this] { ImageExtensions::Fill(*Image); });
}
