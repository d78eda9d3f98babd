#pragma once
#include <functional>
#include <memory>

namespace Tovani::KIV::DB { class Request; }
class DressupElementViewModel;
class DressupViewModel;
class Texture;
struct FilterInfo;

// The screen in which she is dressed, as the products in it know it:  UIViewController::Instance().GetView<IDressupScreen>()
struct IDressupScreen {
  virtual ~IDressupScreen() = default;
  virtual std::shared_ptr<Tovani::KIV::DB::Request> Customer() const = 0;  // whose clothes count as the player's own; or none
};

// What lies over the panel of the dress-up screen.
struct IDressupPanel {
  virtual ~IDressupPanel() = default;
  virtual void MovePanel(float /*position*/) {}  // along with the panel below: 0 out, 1 in
};
struct IProductPreview : IDressupPanel {};
struct IWornItems : IDressupPanel {};

// The screens that dressing leads to. Whoever has one puts it in when the program starts, beside the screen:
//   static const bool isThere = (ProductScreens::Preview = [](auto& tile) { ... }, true);
struct ProductScreens {
  // With the product on her: TryOn(), once the preview is there. After a purchase the tile is told: OnProductWeared().
  inline static std::function<void(DressupElementViewModel& tile)> Preview;
  inline static std::function<void(DressupViewModel& dressup, FilterInfo filter)> Filter;
  inline static std::function<void(DressupViewModel& dressup)> WornItems;
  inline static std::function<void(DressupViewModel& dressup, std::shared_ptr<Texture> photo)> ProfilePicture;  // asks whether to keep it
};
