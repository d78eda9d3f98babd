#pragma once
#include <memory>
#include <vector>

#include "challenges/CareerInfo.h"
#include "core/NotifyProperty.h"

namespace Tovani::KIV::DB {
class Career;
class CareerCondition;
class CareerHint;
class CareerRequirement;
}

// Knows the stages of the career and what each of them comes with.
class CareerService : public NotifyPropertyBase {
  template <class Row> using List = std::vector<std::shared_ptr<Row>>;

 public:
  bool CareerListChanged = true;  // raised for lists that are open

  List<Tovani::KIV::DB::CareerHint> GetCareerHintListByCareerId(int careerId) const;
  List<Tovani::KIV::DB::CareerCondition> GetCareerConditionListByCareerId(int careerId) const;
  List<Tovani::KIV::DB::CareerRequirement> GetCareerRequirementListByCareerId(int careerId) const;

  // Stored with the player's records, in place of an earlier one.
  std::shared_ptr<CareerInfo> CreateCareerInfo(const Tovani::KIV::DB::Career& career, CareerStatus status, bool notifyUpdate);
};
