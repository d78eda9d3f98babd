#pragma once
#include <vector>

// How long the rows of a list are and where each begins. Questions and changes cost the logarithm of the number of rows.
class ItemSizes {
 public:
  void Reset(int count, float size);
  void Insert(int index, int count, float size);
  void Remove(int index, int count);

  int Count() const { return int(sizes_.size()); }
  float SizeOf(int index) const { return sizes_[std::size_t(index)]; }
  void Set(int index, float size);

  double StartOf(int index) const;  // Count() is allowed: the end of the last one
  double Total() const { return StartOf(Count()); }
  int IndexAt(double place) const;  // the row that covers it; the first or the last one beyond the ends

 private:
  void BuildSums();
  std::vector<float> sizes_;
  std::vector<double> sums_;  // a Fenwick tree, counted from 1
};
