#pragma once
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/AppDataService.h"
#include "data/db/IAP.h"
#include "data/db/Popup.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "platform/HouseStore.h"
#include "platform/Platform.h"
#include "shell/ServiceManager.h"
#include "shop/HouseStoreView.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "ui/UIViewController.h"

// The house's own store with a price list of the test, and a purse of $10 a week. It sells from Open() on.
struct OpenStore {
  std::shared_ptr<HouseStore> store;
  std::shared_ptr<AppDataService> catalogue;

  explicit OpenStore(const std::filesystem::path& folder,
                     std::shared_ptr<AppDataService> tables = std::make_shared<AppDataService>(":memory:"))
      : catalogue(std::move(tables)), folder_(folder) {
    Service<AppDataService>() = catalogue;
    catalogue->Connection->CreateTable<Tovani::KIV::DB::IAP>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::Popup>();
    Sell("gems_100_0.99");
  }
  ~OpenStore() { Platform::Instance().AppStore = before_; }

  void Sell(const std::string& sku) {
    Tovani::KIV::DB::IAP item;
    item.IAPId = ++items_, item.Sku = sku;
    catalogue->Connection->Insert(item);
  }
  // As at each start of the game.
  void Open(const std::vector<HouseStore::Price>& prices) {
    WriteWholeFile(folder_ / "prices.json", ToJson(prices));
    Platform::Instance().AppStore = store = std::make_shared<HouseStore>(folder_ / "prices.json", folder_ / "purchases.json", 10);
    IAPManager::Instance()->Init();
  }
  static HouseStoreViewModel* Window() {
    const auto window = UIViewController::Instance().GetView<HouseStoreView>();
    return window ? &window->ViewModel() : nullptr;
  }

 private:
  std::filesystem::path folder_;
  std::shared_ptr<AppStore> before_ = Platform::Instance().AppStore;
  int items_ = 0;
};
