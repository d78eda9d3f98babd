#pragma once
#include "wardrobe/House.h"

// Something that shows where another thing is worn over it, or that is drawn out of shape by it.
struct Fault {
  enum Kind { Pokes, Tears } kind;
  const Order* inner = nullptr;  // none: her skin
  const Order* outer = nullptr;
  float area = 0;                // square centimetres, seen from the front and from behind
  int pose = 0;
  std::vector<int> outfit;
};

class Findings {
 public:
  explicit Findings(std::vector<Fault> faults, int outfits) : faults_(std::move(faults)), outfits_(outfits) {}
  float MeanArea(Fault::Kind kind) const;  // for each outfit
  std::string Report() const;              // by kind, and the worst ones

 private:
  std::string Report(Fault::Kind kind) const;

  std::vector<Fault> faults_;
  int outfits_;
};

// Random outfits that the layers allow, in random poses. The same ones each time.
Findings CheckOutfits(const House& house, int count);
