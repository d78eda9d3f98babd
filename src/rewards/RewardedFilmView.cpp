#include "rewards/RewardedFilmView.h"

#include "core/extensions/Random.h"
#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/MetaCategory.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutType.h"
#include "platform/HouseFilms.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<RewardedFilmView> registered;
static const Sample<RewardedFilmView> sample([](auto& film) { film.ViewModel().Init({}); });
static const bool isScreen = HouseFilms::AreSeenOn([](const RewardedFilms::Showing& showing) {
  UIViewController::Instance().LoadView<RewardedFilmView>([=](auto&, auto& film) { film.Init(showing); });
});

namespace {

// Of one kind: coats, or skirts.
std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> SomeClothes(AppDataService& catalogue) {
  const auto categories = catalogue.GetCategoryByMetaCategoryId(Tovani::KIV::DB::MetaCategory::FashionId);
  if (categories.empty()) return {};
  auto clothes = catalogue.GetProdcutByCategoryId(categories[std::size_t(Random::Range(0, int(categories.size())))]->CategoryId);
  const int spare = std::max(0, int(clothes.size()) - RewardedFilmViewModel::Pieces);
  clothes.erase(clothes.begin(), clothes.begin() + Random::Range(0, spare + 1));
  return clothes;
}

}  // namespace

void RewardedFilmViewModel::Init(const RewardedFilms::Showing& showing) {
  showing_ = showing;
  if (const auto catalogue = Service<AppDataService>().Get()) pieces_ = SomeClothes(*catalogue);
}

std::shared_ptr<Tovani::KIV::DB::Product> RewardedFilmViewModel::Piece() const {
  const std::size_t index = std::size_t(Pieces - 1 - std::max(0, secondsLeft_ - 1) / SecondsOfEach);
  return index < pieces_.size() ? pieces_[index] : nullptr;
}

void RewardedFilmViewModel::OnViewUpdate() {
  BaseViewModel::OnViewUpdate();
  if (secondsLeft_ == 0 || HouseFilms::IsPaused()) return;
  --secondsLeft_;
  OnPropertyChanged<&RewardedFilmViewModel::SecondsLeft>();
  if (secondsLeft_ % SecondsOfEach == 0) OnPropertyChanged<&RewardedFilmViewModel::Piece>();
  if (secondsLeft_ > 0) return;
  if (showing_.earned) showing_.earned();
  UIViewController::Instance().CloseView(this);
}

void RewardedFilmViewModel::Close() {
  if (const auto tell = std::exchange(showing_.closed, nullptr)) tell();
  BaseViewModel::Close();
}

void RewardedFilmView::FinishInit() {
  RewardedFilmViewModel& model = ViewModel();
  Follow<&RewardedFilmViewModel::SecondsLeft>(TimeLeft);
  Follow<&RewardedFilmViewModel::Piece>([this](const auto& piece) { ShowPiece(piece); });
  OnTap<&RewardedFilmView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model); });
}

void RewardedFilmView::ShowPiece(const std::shared_ptr<Tovani::KIV::DB::Product>& piece) {
  if (!piece) return;
  CustomBinding<Image>::OnValueChanged(*Picture, piece->Thumbnail(), {});
  Name->SetText(piece->LocaleName());
  Brand->SetText(piece->Brand() ? piece->Brand()->LocaleDisplayName() : "");
}
