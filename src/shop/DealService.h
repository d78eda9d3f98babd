#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "platform/Analytics.h"

namespace Tovani::KIV::DB {
class DealTheme;
class Product;
}

// Clothes that are sold together for some days, under one theme. What the player has made of each theme stands in his record:
// whoever shows it follows UserData::DealThemeObjectList.
class DealService {
 public:
  using Theme = std::shared_ptr<Tovani::KIV::DB::DealTheme>;
  using Themes = std::vector<Theme>;

  // What to do when the player goes on to all deals, and when he has seen enough.
  struct Visit {
    std::function<void()> BeforeAllDealBtnClickAction, OnClosed;
  };
  // The screen that sells them. It begins with the first theme. Without it nothing is on offer; whoever has it puts it in:
  //   static const bool isThere = (DealService::Popup = [](auto& themes, auto visit) { ... }, true);
  inline static std::function<void(const Themes& themes, Visit visit)> Popup;

  static Themes ActiveDealThemeList();  // on offer now, the newest first
  static Theme GetDealTheme(int id);    // unless the player has bought it already; or none
  static EventParameters GetLatestDealParams(const Themes& themes);  // of what the first one begins with

  static void Show(const Themes& themes, Visit visit = {});  // the first one is on offer from then on, if it wasn't
  static void Show(const Theme& theme, Visit visit = {}) { if (theme) Show(Themes{theme}, std::move(visit)); }
  static void Show(const Tovani::KIV::DB::Product& product, Visit visit = {});  // the theme in which it is sold
};
