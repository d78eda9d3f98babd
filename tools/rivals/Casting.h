#pragma once
#include "messages/Battles.h"
#include "tools/catalogue/Stylist.h"

namespace Tovani::KIV::DB {
class AvatarCustomer;
class Battle;
class BattleRequirement;
}

using Outfit = std::vector<const Tovani::KIV::DB::Product*>;

bool IsFace(const Tovani::KIV::DB::Product& product);  // what she has on her head and skin, from hair to tattoos
int TasteOf(const Outfit& outfit);                     // how well it goes together

// Finds opponents for the players' battles: the house's clients, from one who came as she was to one who has read the brief to its end
// and is splendid.
class Casting {
 public:
  explicit Casting(const Catalogue& catalogue);
  std::vector<BattleLook> Opponents() const;

 private:
  using Client = Tovani::KIV::DB::AvatarCustomer;
  using Products = Catalogue::Rows<Tovani::KIV::DB::Product>;

  std::optional<BattleLook> Dress(const Client& client, const Tovani::KIV::DB::Battle& battle, RequirementType lastRead,
                                  int lowestPrice) const;
  void PutOnShoes(BattleLook& look, const Outfit& clothes, const std::vector<Stylist::Wish>& wishes) const;
  Products FaceOf(const Client& client) const;
  int ScoreOf(const BattleLook& look) const;

  const Catalogue& catalogue_;
  const Stylist stylist_;
  const Catalogue::Rows<Tovani::KIV::DB::BattleRequirement> requirements_;
  Products shoes_;
  std::vector<int> poses_, expressions_;
};
