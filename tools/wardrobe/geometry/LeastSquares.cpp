#include "wardrobe/geometry/LeastSquares.h"

LeastSquares::LeastSquares(std::vector<Row> points, int sourceCount, float calm)
    : rows_(std::move(points)), count_(std::size_t(sourceCount)), lower_(count_ * count_) {
  const auto at = [this](std::size_t row, std::size_t column) -> double& { return lower_[row * count_ + column]; };
  for (std::size_t i = 0; i < count_; ++i) at(i, i) = double(calm) * calm;
  for (const Row& row : rows_)
    for (const auto& [a, x] : row)
      for (const auto& [b, y] : row) at(std::size_t(a), std::size_t(b)) += double(x) * y;
  for (std::size_t i = 0; i < count_; ++i)
    for (std::size_t j = 0; j <= i; ++j) {
      double sum = at(i, j);
      for (std::size_t k = 0; k < j; ++k) sum -= at(i, k) * at(j, k);
      at(i, j) = i == j ? std::sqrt(sum) : sum / at(j, j);
    }
}

std::vector<Vec3> LeastSquares::Solve(const std::vector<Vec3>& points) const {
  std::vector<Vec3> result(count_);
  for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
    std::vector<double> values(count_);
    for (std::size_t i = 0; i < rows_.size(); ++i)
      for (const auto& [source, weight] : rows_[i]) values[std::size_t(source)] += double(weight) * points[i].*axis;
    for (std::size_t i = 0; i < count_; ++i) {
      for (std::size_t k = 0; k < i; ++k) values[i] -= lower_[i * count_ + k] * values[k];
      values[i] /= lower_[i * count_ + i];
    }
    for (std::size_t i = count_; i-- > 0;) {
      for (std::size_t k = i + 1; k < count_; ++k) values[i] -= lower_[k * count_ + i] * values[k];
      values[i] /= lower_[i * count_ + i];
      result[i].*axis = float(values[i]);
    }
  }
  return result;
}
