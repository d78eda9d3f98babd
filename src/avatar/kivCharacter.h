#pragma once
#include "avatar/EquipmentController.h"

// What a figure wore and how she stood at one moment.
struct CharacterProductHistoryNode {
  std::vector<EquipmentController::Product> ProductList;
  EquipmentController::Product Pose, Expression;
};

// One figure: her body, what she wears, how she stands and looks, and the outfits that she wore before. She lives as long as her
// scene object. Without the packages of body and head she is nothing but a name: she wears nothing, and nothing changes her.
class kivCharacter : public Component {
 public:
  using Product = ::EquipmentController::Product;
  using Quality = ::EquipmentController::EquipmentQualityEnum;
  using Products = std::vector<Product>;

  Ref<::CharacterComponent> CharacterComponent;
  Ref<::EquipmentController> EquipmentController;
  Products DefaultItems;  // come back wherever a change leaves a place empty
  int RequestedOutfits = 0;     // whole ones; whoever asks for one drops all that is still on its way
  int RequestedPieces = 0;
  std::map<int, int> ChosenBy;  // the request that put a product on

  static kivCharacter& Create(Object& figure, const Products& worn, Quality equipmentQuality);

  // Without conflict checks: these are whole outfits, or parts of one that fit.
  void Dress(const Products& takenOff, const Products& putOn);

  // 0 stands for the default ones.
  int PoseId = 0, ExpressionId = 0;
  int PlayedPoses = 0;  // so far
  Product Pose() const;
  Product Expression() const;
  void PlayAnimation(int expressionId, int poseId);
  void PauseAnimation() { SetAnimationSpeed(0); }  // also in poses that she takes up later
  void ResumeAnimation() { SetAnimationSpeed(1); }
  void SetAnimationTime(float percent);
  void OpenEyes();  // for a photo; a face that was paused stays as it is

  bool IsEquipped(const Product& product) const;  // poses and expressions too

  // There is none before InitCharacterProductHistory(). A new step drops those that were undone.
  void InitCharacterProductHistory();
  void InsertHistoryNode();
  bool HasPreviousHistory() const { return step_ > 0; }
  bool HasNextHistory() const { return step_ + 1 < history_.size(); }
  void Undo();
  void Redo();
  void UndoAll();

 private:
  void CreateBody(Quality quality);
  void PlayFiles(const std::string& faceAnimationPath, const std::string& bodyAnimationPath);
  void SetAnimationSpeed(float speed);
  CharacterProductHistoryNode Now() const;
  void Restore(std::size_t step);

  std::vector<CharacterProductHistoryNode> history_;
  std::size_t step_ = 0;
  float speed_ = 1;
};
