#pragma once
#include <optional>

#include "avatar/OrthographicCameraSetup.h"
#include "avatar/kivCharacter.h"
#include "shell/ResourcesManager.h"

// Which of a figure's products a question is about. Only these values count, no others that combine them.
enum class ProductPart { None = 0, Product = 1, Pose = 2, Expression = 4, All = 7 };

// Has the figures, and is where the screens dress them: it fetches what a product needs, puts it on and remembers the step.
// Wherever a figure may be given, none means the main one.
class CharacterManager : public SceneManager<CharacterManager> {
 public:
  using Character = Ref<kivCharacter>;
  using Product = kivCharacter::Product;
  using Products = kivCharacter::Products;
  using Callback = std::function<void()>;
  using Progress = ResourcesManager::SingleProgress;

  Ref<::OrthographicCameraSetup> OrthographicCameraSetup, OrthographicCameraSetup2;  // for the main figure and for a second one

  // The player's own figure, made at the first question and dressed as she was left.
  Character MainCharacter();
  // The first one to be made becomes the main one. Without products she wears the default ones.
  Character GetCharacter(const std::string& characterId, const std::optional<Products>& defaultItems = {});
  // Always a new one, and the caller's: he destroys her scene object.
  Character GetSecondCharacter(const std::string& characterId, const std::optional<Products>& defaultItems = {});
  // With her camera. Showing her begins a new history.
  void ShowCharacter(bool isShow, const Character& c = {}, bool playUserAnimation = true);
  void Turn(float degrees, const Character& c = {}) { Of(c).Owner().SetLocalAngles({0, FacingCamera + degrees, 0}); }  // away from it

  // These call back once she wears it, which may be inside the call. What can't be downloaded is worn unseen.
  void WearProduct(const Products& plist, Callback onProductWeared = {}, const Character& c = {}, bool hideWhenLoading = false);
  // Takes it off when she wears it already. What can't be fetched changes nothing, and neither does what comes too late.
  void WearProduct(const Product& p, Callback onProductWeared = {}, const Character& c = {}, Progress progress = {});
  void WearDefaultItems(const Character& c = {}, Callback OnWeared = {}) { WearProduct(DefaultItems(), std::move(OnWeared), c); }
  static bool IsHere(const Tovani::KIV::DB::Product& product);  // with the file that it needs
  void CheckAndDownloadProducts(const Products& pList, Callback onAllProductDownloaded);
  void SetDefaultItems(const Character& c = {}) { Of(c).DefaultItems = DefaultItems(); }
  // Takes off what the player neither has nor rents. Saving makes what is left, without rented things, the player's outfit.
  void RemoveNotOwnedItems(const Character& c = {}, bool save = false);

  bool IsEquipped(const Product& p, const Character& c = {}) { return Of(c).IsEquipped(p); }
  Products GetEquippedItems(const Character& c = {});
  std::vector<int> GetEquippedItemIds(const Character& c = {});
  std::vector<int> GetEquippedAndOwnedItemIds(ProductPart productPart, const Character& c = {});
  Products GetEquippedAndNotOwnedItem(ProductPart productPart, const Character& c = {});

  // As the game's settings have them.
  const Products& DefaultItems() { return Configured("DefaultItems"); }
  const Products& PresetItems() { return Configured("PresetItems"); }
  Product DefaultPose();
  Product DefaultExpression();

  void Undo(const Character& c = {}) { if (HasPreviousHistory(c)) Of(c).Undo(); }
  void Redo(const Character& c = {}) { if (HasNextHistory(c)) Of(c).Redo(); }
  void UndoAll(const Character& c = {}) { if (HasPreviousHistory(c)) Of(c).UndoAll(); }
  bool HasPreviousHistory(const Character& c = {}) { return Of(c).HasPreviousHistory(); }
  bool HasNextHistory(const Character& c = {}) { return Of(c).HasNextHistory(); }
  void PauseAnimation(const Character& c = {}) { Of(c).PauseAnimation(); }
  void ResumeAnimation(const Character& c = {}) { Of(c).ResumeAnimation(); }
  void SetAnimationTime(float percent, const Character& c = {}) { Of(c).SetAnimationTime(percent); }
  void OpenEyes(const Character& c = {}) { Of(c).OpenEyes(); }

  // How the files of products are fetched: through the mirror, and read on another thread, unless somebody knows better. It may
  // answer late, or twice.
  std::function<void(const std::string& name, Callback done, Progress progress)> Download;

  void OnCreated() override;

 private:
  struct Animations {
    Product expression, pose;
  };
  struct Wish {  // for one piece, at the tap
    Product product;
    bool takesOff;
    int outfit, number;
  };

  static constexpr float FacingCamera = 180;  // degrees: she stands on her root with her back to it

  kivCharacter& Of(const Character& c) { return c ? *c : *MainCharacter(); }
  Character Make(::OrthographicCameraSetup& rig, const std::string& id, const Products& worn);
  ::OrthographicCameraSetup& RigOf(const kivCharacter& character);
  void Fetch(const Product& product, Callback done, Progress progress = {});
  bool IsStillWanted(const Wish& wish, kivCharacter& character);
  Products ChosenSince(int pieces, kivCharacter& character);
  void Change(const Product& p, kivCharacter& character);
  void Toggle(const Product& p, kivCharacter& character);
  void Play(const Animations& animations, kivCharacter& character);
  void OnProductWeared(kivCharacter& character, const Callback& onProductWeared);
  Products Selected(ProductPart productPart, kivCharacter& character);
  const Products& Configured(const std::string& key);
  static std::vector<int> IdsOf(const Products& products);
  static Animations AnimationsAmong(const std::vector<int>& productIds);

  Character mainCharacter_;
  std::map<std::string, Character> characters_;  // by their ids
  std::map<std::string, Products> configured_;
  Animations defaults_;
};

// All that the figures need of the scene: their packages, the maker of painted skin, and two cameras.
void BuildAvatarScene();
