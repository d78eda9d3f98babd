#pragma once
#include <memory>
#include <vector>

#include "rewards/CurrencyType.h"
#include "rewards/TransactionPlace.h"

namespace Tovani::KIV::DB { class Product; }

// What those among them that are sold for this currency cost together.
int TotalPrice(const std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>& products, CurrencyType currency);

// The player has paid that much for it: it is his from now on.
void KeepBoughtProduct(const Tovani::KIV::DB::Product& product, int price);

void LogAcquired(const Tovani::KIV::DB::Product& product, int price, TransactionPlace place);  // for the statistics
