#pragma once
#include "wardrobe/House.h"

// Something that shows where another thing is worn over it.
struct Poke {
  const Order* inner = nullptr;  // none: her skin
  const Order* outer = nullptr;
  float area = 0;                // square centimetres, seen from the front and from behind
  int pose = 0;
  std::vector<int> outfit;
};

class Findings {
 public:
  explicit Findings(std::vector<Poke> pokes, int outfits) : pokes_(std::move(pokes)), outfits_(outfits) {}
  float MeanArea() const;      // for each outfit
  std::string Report() const;  // by kind, and the worst ones

 private:
  std::vector<Poke> pokes_;
  int outfits_;
};

// Random outfits that the layers allow, in random poses. The same ones each time.
Findings CheckOutfits(const House& house, int count);
