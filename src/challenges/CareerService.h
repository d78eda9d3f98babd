#pragma once
#include <memory>
#include <vector>

#include "challenges/CareerInfo.h"
#include "core/NotifyProperty.h"

class Texture;
namespace Tovani::KIV::DB {
class Career;
class CareerCondition;
class CareerHint;
class CareerRequirement;
}

// Knows the stages of the career and what each of them comes with, judges the looks that the player submits, and opens the next
// stage.
class CareerService : public NotifyPropertyBase {
  template <class Row> using List = std::vector<std::shared_ptr<Row>>;
  using Career = Tovani::KIV::DB::Career;

 public:
  static constexpr int Beginnings = 5;  // stages that come before the contests: the next one doesn't wait for the jury

  bool CareerListChanged = true;  // raised for lists that are open

  List<Career> GetCareerList() const;
  std::shared_ptr<Career> GetCareer(int careerId) const;  // none when there is no such stage
  List<Tovani::KIV::DB::CareerHint> GetCareerHintListByCareerId(int careerId) const;
  List<Tovani::KIV::DB::CareerCondition> GetCareerConditionListByCareerId(int careerId) const;
  List<Tovani::KIV::DB::CareerRequirement> GetCareerRequirementListByCareerId(int careerId) const;

  // Stored with the player's records, in place of an earlier one.
  std::shared_ptr<CareerInfo> CreateCareerInfo(const Career& career, CareerStatus status, bool notifyUpdate);

  // What she wears now, with its photo, is the player's entry. True for the stage's first.
  bool Submit(const Career& career, const Texture& photo);
  std::string PhotoOf(const CareerInfo& info) const;  // only the place where she stood, on a device that hasn't got it
  static bool IsEntered(const CareerInfo& info) { return info.Status >= CareerStatus::SUBMITED; }  // once at least
  static std::vector<int> SubmittedCareerIds();  // the inbox brings the results of these
  static void LogSubmission(const Career& career);
  int CompleteCareer(const Career& career);   // the stars that the player has more now
  void RedoCareer(const Career& career);      // a completed stage is entered again
  static void EndRedo();                      // and left without a new photo: the one before still counts

  static float GetStar(float score);  // 3 to 5, in tenths

  // What a completed stage pays today.
  static int CoinReward(float star);
  static int GemReward();

 private:
  void UpdateWornLook(const Career& career);
  void Judge(const Career& career, CareerInfo& info) const;
  void UnlockNextCareer(const Career& career);
};
