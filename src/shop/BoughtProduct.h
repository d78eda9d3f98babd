#pragma once

namespace Tovani::KIV::DB { class Product; }

// The player has paid that much for it: it is his from now on.
void KeepBoughtProduct(const Tovani::KIV::DB::Product& product, int price);
