#include "engine/ui/lists/ItemSizes.h"

#include <algorithm>
#include <bit>

void ItemSizes::Reset(int count, float size) {
  sizes_.assign(std::size_t(std::max(count, 0)), size);
  BuildSums();
}

void ItemSizes::Insert(int index, int count, float size) {
  sizes_.insert(sizes_.begin() + index, std::size_t(count), size);
  BuildSums();
}

void ItemSizes::Remove(int index, int count) {
  sizes_.erase(sizes_.begin() + index, sizes_.begin() + index + count);
  BuildSums();
}

void ItemSizes::BuildSums() {
  sums_.assign(sizes_.size() + 1, 0);
  for (std::size_t i = 1; i < sums_.size(); ++i) {
    sums_[i] += double(sizes_[i - 1]);
    if (const std::size_t above = i + (i & -i); above < sums_.size()) sums_[above] += sums_[i];
  }
}

void ItemSizes::Set(int index, float size) {
  const double more = double(size) - double(sizes_[std::size_t(index)]);
  sizes_[std::size_t(index)] = size;
  for (std::size_t i = std::size_t(index) + 1; i < sums_.size(); i += i & -i) sums_[i] += more;
}

double ItemSizes::StartOf(int index) const {
  double sum = 0;
  for (std::size_t i = std::size_t(index); i > 0; i -= i & -i) sum += sums_[i];
  return sum;
}

int ItemSizes::IndexAt(double place) const {
  std::size_t passed = 0;
  for (std::size_t step = std::bit_floor(sums_.size()); step > 0; step /= 2)
    if (passed + step < sums_.size() && sums_[passed + step] <= place) place -= sums_[passed += step];
  return std::clamp(int(passed), 0, std::max(0, Count() - 1));
}
