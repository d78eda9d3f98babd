#include "wardrobe/House.h"

House::House(const std::filesystem::path& content)
    : data(content / "figure/figure.gz"), figure(data), form(figure), rig(form), skin(form), finisher(form, rig, skin),
      tables(content / "tables") {
  for (const auto& [id, order] : tables.orders) worn_[id];
}

const Wearable& House::Worn(int product) const {
  const Order& order = tables.orders.at(product);
  const bool isDense = order.category == 17 || order.category == 5;  // hair and shoes
  Finished& finished = worn_.at(product);
  std::call_once(finished.once, [&] { finished.wearable = finisher.Finish(MakeGarment(form, order), isDense ? 10'000 : 8'000); });
  return finished.wearable;
}
