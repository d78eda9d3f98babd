#pragma once
#include <map>

#include "messages/Battles.h"
#include "tools/catalogue/Stylist.h"

namespace Tovani::KIV::DB {
class AvatarCustomer;
class Battle;
class BattleRequirement;
}

using Outfit = std::vector<const Tovani::KIV::DB::Product*>;

struct Cut {  // as garments.csv has it
  std::string Length, Sleeve, Trim;
};
std::map<int, Cut> CutsIn(const Catalogue& catalogue);

bool IsFace(const Tovani::KIV::DB::Product& product);             // what she has on her head and skin, from hair to tattoos
bool IsGarment(const Tovani::KIV::DB::Product& product);          // from tops to coats, without shoes
bool IsForBeachOrBride(const Tovani::KIV::DB::Product& product);  // and goes over anything
int TasteOf(const Outfit& outfit);                                // how well it goes together

// Finds opponents for the players' battles: the house's clients, from one who came as she was to one who has read the brief to its end
// and is splendid.
class Casting {
 public:
  explicit Casting(const Catalogue& catalogue);
  std::vector<BattleLook> Opponents() const;

 private:
  using Battle = Tovani::KIV::DB::Battle;
  using Client = Tovani::KIV::DB::AvatarCustomer;
  using Clients = Catalogue::Rows<Client>;
  using Product = Tovani::KIV::DB::Product;
  using Products = Catalogue::Rows<Product>;
  using Wishes = std::vector<Stylist::Wish>;

  BattleLook Plainest(const Battle& battle, Clients& women, Clients& lenders) const;
  std::optional<BattleLook> Dress(const Client& client, const Battle& battle, RequirementType lastRead, int lowestPrice,
                                  const std::set<int>& taken) const;
  Wishes WishesFor(const Battle& battle, RequirementType lastRead, int lowestPrice, const Products& face) const;
  Wishes OutOfPlaceAt(const Battle& battle) const;
  bool IsBare(const Product& product) const;  // it shows her shoulders, her belly or her knees
  BattleLook Present(const Client& client, const Battle& battle, std::vector<int> worn) const;
  const Product* ShoesFor(const Battle& battle, Outfit clothes, std::vector<int> worn, const Wishes& wishes) const;
  bool IsHerOwn(const Product& product) const;  // whatever she is dressed in
  Products FaceOf(const Client& client) const;
  Products ClothesOf(const Client& client) const;
  int ScoreOf(const Battle& battle, const std::vector<int>& worn) const;

  const Catalogue& catalogue_;
  Stylist stylist_;
  const Catalogue::Rows<Tovani::KIV::DB::BattleRequirement> requirements_;
  const std::map<int, Cut> cuts_;
  Products shoes_;
  std::vector<int> poses_, expressions_;
};
