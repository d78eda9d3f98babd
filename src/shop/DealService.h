#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "platform/Analytics.h"

class Button;
struct DealThemeObject;
namespace Tovani::KIV::DB {
class Deal;
class DealTheme;
class Product;
}

// Clothes and money that are sold together for some days, under one theme. What the player has made of each theme stands in
// the record: whoever shows it follows UserData::DealThemeObjectList.
class DealService {
 public:
  using Theme = std::shared_ptr<Tovani::KIV::DB::DealTheme>;
  using Themes = std::vector<Theme>;
  using Deal = Tovani::KIV::DB::Deal;

  static bool AreOffered();  // beginners hear of none

  // On offer now, the newest first.
  static Themes ActiveDealThemeList();
  static std::vector<std::shared_ptr<DealThemeObject>> ActiveDealThemeObjectList();
  static Theme GetDealTheme(int id);  // unless the player has bought it already; or none
  static Theme NUXTheme();            // the first that new players are offered

  static EventParameters GetLatestDealParams(const Themes& themes);  // of what the first one begins with
  static EventParameters GetLatestDealParams(int dealId);            // of a deal that is on offer
  static std::string GetDealLocalizedPrice(const Deal& deal);

  // The schedule, at each start of the game: themes come some hours after the first login or on their day, once the player has
  // reached level 2 or bought one, and two of money alone are always there. The action runs once it stands, in a later frame.
  static void Init(std::function<void()> callBack = {});
  static Theme AddNewDealTheme(int id);  // on offer from now on, unless it is already, or was bought
  static void UnlockRandomDeal(bool onlyCurrency);  // soon; one with clothes is shown
  static void UnlockAllDeals();

  // A deal that was paid for or won: its clothes, or the price of those that she has, the money of its theme, and another theme in place
  // of this one.
  static void Give(const Deal& deal);

  static constexpr int BestDeal = 2;  // of a theme, or the last one where there are fewer
  // The first theme is on offer from then on, if it wasn't. Whoever goes on to all deals doesn't come back, and onClosed isn't called.
  static void Show(const Themes& themes, std::function<void()> onClosed = {}, int deal = BestDeal);
  static void Show(const Theme& theme, std::function<void()> onClosed = {}) { if (theme) Show(Themes{theme}, std::move(onClosed)); }
  static void Show(const Tovani::KIV::DB::Product& product);  // the deal in which it is sold
  static void ShowLink(Button& link, const Theme& theme);     // what leads there from a challenge; unseen without a theme
};
