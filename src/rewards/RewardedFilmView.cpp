#include "rewards/RewardedFilmView.h"

#include "core/extensions/CollectionExtensions.h"
#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/MetaCategory.h"
#include "data/db/Product.h"
#include "engine/loop/Tween.h"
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

// Some of the dearest that are for sale.
std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> FineClothes(AppDataService& catalogue) {
  constexpr std::size_t Finest = 30;
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> clothes;
  for (const auto& category : catalogue.GetCategoryByMetaCategoryId(Tovani::KIV::DB::MetaCategory::FashionId))
    std::ranges::copy_if(catalogue.GetProdcutByCategoryId(category->CategoryId), std::back_inserter(clothes),
                         [](const auto& piece) { return piece->CanBuy(); });
  const auto price = [](const auto& piece) { return std::pair(piece->CurrencyType() == CurrencyType::CURRENCY_GEM, piece->Amount); };
  std::ranges::stable_sort(clothes, std::greater(), price);
  clothes.resize(std::min(clothes.size(), Finest));
  return CollectionExtensions::SampleRandom(clothes, RewardedFilmViewModel::Pieces);
}

}  // namespace

void RewardedFilmViewModel::Init(const RewardedFilms::Showing& showing) {
  showing_ = showing;
  if (const auto catalogue = Service<AppDataService>().Get()) pieces_ = FineClothes(*catalogue);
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
  // Seen from near at first, then all of it.
  Tween::Run(&*Picture, RewardedFilmViewModel::SecondsOfEach, [this](float part) {
    const float size = 1 + .25f * (1 - part) * (1 - part);
    Picture->Owner().SetLocalScale({size, size, 1});
  });
}
