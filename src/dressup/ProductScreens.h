#pragma once
#include <memory>

namespace Tovani::KIV::DB { class Request; }
class DressupViewModel;

// The screen in which she is dressed, as the products in it know it:  UIViewController::Instance().GetView<IDressupScreen>()
struct IDressupScreen {
  virtual ~IDressupScreen() = default;
  virtual std::shared_ptr<Tovani::KIV::DB::Request> Customer() const = 0;  // whose clothes count as the player's own; or none
  virtual bool IsForOwnClothes() const = 0;                                // what isn't the player's has to be bought
  virtual void UpdateElement() = 0;                                        // she wears something else
};

// What lies over the panel of the dress-up screen.
struct IDressupPanel {
  virtual ~IDressupPanel() = default;
  virtual void MovePanel(float /*position*/) {}  // along with the panel below: 0 out, 1 in
};
struct IProductPreview : IDressupPanel {};
struct IWornItems : IDressupPanel {};
