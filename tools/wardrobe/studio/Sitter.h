#pragma once
#include <deque>

#include "wardrobe/studio/Outfit.h"

// Who sits for a picture: products of all kinds, from a dress to a skin tone, and rows of the poses and expressions tables.
struct Look {
  std::vector<int> wears;
  int pose = 0, expression = 0;  // 0: at rest
  float turn = 0;                // of all of her, in degrees
};

// A figure as the game shows her, ready to be drawn.
class Sitter {
 public:
  Sitter(const House& house, const Look& look);
  Sitter(const Sitter&) = delete;

  const std::vector<Shown>& Things() const { return things_; }
  const std::vector<Matrix4>& Moves() const { return moves_; }  // of the rig's bones

 private:
  void AddFaceShape(const std::string& numbers);
  void AddSkin();
  void AddEyes();
  void AddLashes();
  Shown& Add(Model model, Picture picture, std::string_view bone = "");  // all of it hangs on that bone, where one is given
  const Order* OfCategory(int category) const;

  const House& house_;
  std::map<int, const Order*> orders_;  // by category
  Outfit outfit_;
  std::vector<Vec3> face_;  // how shape and expression move the figure's points
  std::vector<Matrix4> moves_;
  std::deque<Model> models_;
  std::deque<Picture> pictures_;
  std::vector<Shown> things_;
};
