#pragma once
#include <mutex>

#include "wardrobe/packages/Wearable.h"

// Everything that all products share, made once: the figure, what garments are cut and finished on, and the tables.
class House {
 public:
  explicit House(const std::filesystem::path& content);

  const HumanData data;
  const Figure figure;
  const DressForm form;
  const Rig rig;
  const Skin skin;
  const Finisher finisher;
  const Tables tables;

  const Wearable& Worn(int product) const;  // finished at the first question

 private:
  struct Finished {
    std::once_flag once;
    Wearable wearable;
  };
  mutable std::map<int, Finished> worn_;
};
