#pragma once

class Image;
namespace Tovani::KIV::DB { class Product; }

// The heart on a product, filled once the player has bookmarked it.
void ShowBookmark(Image& heart, const Tovani::KIV::DB::Product& product);
