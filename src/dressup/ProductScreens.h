#pragma once
#include <functional>
#include <memory>

namespace Tovani::KIV::DB {
class DealTheme;
class Request;
}
class DressupElementViewModel;

// The screen in which she is dressed, as the products in it know it:  UIViewController::Instance().GetView<IDressupScreen>()
struct IDressupScreen {
  virtual ~IDressupScreen() = default;
  virtual std::shared_ptr<Tovani::KIV::DB::Request> Customer() const = 0;  // whose clothes count as the player's own; or none
};

// The preview, while it is open.
struct IProductPreview {
  virtual ~IProductPreview() = default;
};

// Screens that a product leads to. The features that have them put them in when the program starts, each beside its screen:
//   static const bool isThere = (ProductScreens::Preview = [](auto& tile) { ... }, true);
struct ProductScreens {
  // With the product on her: TryOn(), once the preview is there. After a purchase the tile is told: OnProductWeared().
  inline static std::function<void(DressupElementViewModel& tile)> Preview;
  // The deals of one theme. Whoever goes on to all deals leaves the present screen first.
  inline static std::function<void(const std::shared_ptr<Tovani::KIV::DB::DealTheme>& theme, std::function<void()> leave)> Deals;
};
