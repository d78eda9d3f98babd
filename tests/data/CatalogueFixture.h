#pragma once
#include <gtest/gtest.h>

#include "data/AppDataService.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "player/UserDataService.h"
#include "tests/NewRegistry.h"

// An empty catalogue in memory and a player of level 12.
struct CatalogueFixture : testing::Test, NewRegistry {
  using Product = Tovani::KIV::DB::Product;

  std::shared_ptr<AppDataService> service = std::make_shared<AppDataService>(":memory:");
  std::shared_ptr<UserDataService> userData = std::make_shared<UserDataService>();
  UserData& player = *(userData->UserData = std::make_shared<UserData>());

  CatalogueFixture() {
    player.SetUserLevel(12);
    Service<AppDataService>() = service;
    Service<UserDataService>() = userData;
    service->Connection->CreateTable<Product>();
  }

  template <class Row, class Change>
  void Add(Change change) {
    Row row;
    change(row);
    service->Connection->Insert(row);
  }
  void AddProduct(int id, int category = 3, int level = 1) {
    Add<Product>([&](Product& row) { row.ProductId = id, row.CategoryId = category, row.UnlockLevel = level; });
  }

  static FilterElementList Filters(std::initializer_list<std::pair<FilterTag, int>> wishes) {
    FilterElementList filters;
    for (const auto& [tag, id] : wishes) filters.push_back(std::make_shared<FilterElementViewModel>(tag, id));
    return filters;
  }
  static std::vector<int> Ids(const std::vector<std::shared_ptr<Product>>& products) {
    std::vector<int> ids;
    for (const auto& product : products) ids.push_back(product->ProductId);
    return ids;
  }
};
