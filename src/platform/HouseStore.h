#pragma once
#include <filesystem>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "platform/AppStore.h"

// A store of our own, which takes play money: the purse gets some each week, and what isn't spent stays in it. Its ledger lies
// on the disk, so that a purchase survives the end of the game. The game has the window in which it asks before it charges.
class HouseStore : public AppStore {
 public:
  struct Sale {
    Product What;
    double Purse = 0;       // what it holds
    DateTime NextFilling;
    bool CanPay() const { return Purse + 0.005 > What.Price; }
  };
  using Answer = std::function<void(bool pays)>;
  using Window = std::function<void(const Sale& sale, Answer answer)>;
  using Clock = std::function<DateTime()>;
  using Buyer = std::function<std::string()>;  // who plays: what she has paid for waits for her, whoever plays here meanwhile
  static std::string Nobody() { return {}; }
  static bool AsksIn(Window window, Clock now, Buyer buyer = Nobody) {
    return window_ = std::move(window), now_ = std::move(now), buyer_ = std::move(buyer), true;
  }

  HouseStore(std::filesystem::path prices, std::filesystem::path ledger, int dollarsAWeek);

  void Start(const std::vector<std::string>& skus, Listener listener) override;
  void Fetch(const std::vector<std::string>& skus, Fetched fetched, std::function<void(const std::string& reason)> failed) override;
  void Buy(const std::string& sku) override;
  bool IsAsking() const override { return isAsking_; }
  void Finish(const std::string& receipt) override;
  void Restore() override;

  std::function<void(std::function<void()> answer)> Post;  // to the next frame; a test may delay an answer, lose or repeat it

  struct Price {
    std::string Sku;
    double Dollars = 0;
    struct Fields : FieldList<&Price::Sku, &Price::Dollars> {};
  };
  struct Row {
    std::string Receipt, Sku;
    double Dollars = 0;
    DateTime Time;
    bool IsFinished = false;
    std::string Player = {};  // none in older ledgers
    struct Fields : FieldList<&Row::Receipt, &Row::Sku, &Row::Dollars, &Row::Time, &Row::IsFinished, &Row::Player> {};
  };
  struct Ledger {
    DateTime Opened;  // the first week begins
    std::vector<Row> Purchases;
    struct Fields : FieldList<&Ledger::Opened, &Ledger::Purchases> {};
  };
  Ledger Read() const;

 private:
  std::vector<Product> Known(const std::vector<std::string>& skus) const;
  Sale SaleOf(const Product& product) const;
  void Pay(const Product& product);
  void Report(const Row& purchase);
  void Refuse(const std::string& sku, const std::string& reason);
  bool Write(const Ledger& ledger) const;

  inline static Window window_;
  inline static Clock now_ = DateTime::Now;
  inline static Buyer buyer_ = Nobody;
  std::filesystem::path prices_, ledger_;
  int dollarsAWeek_;
  Listener listener_;
  bool isAsking_ = false;
};
