#include "Rules.h"
#include "data/db/Category.h"
#include "data/db/Item.h"
#include "data/db/MetaCategory.h"
#include "data/db/Product.h"

using namespace Tovani::KIV::DB;

namespace {

// A list that says what products look like. From it their garments and pictures are made.
class Appearances {
 public:
  explicit Appearances(const std::filesystem::path& file) : file_(file) {}

  const CsvRow* Find(int productId) const {
    for (const CsvRow& row : file_.Rows())
      if (Cell(row, "product_id") == ToText(productId)) return &row;
    return nullptr;
  }
  std::string Cell(const CsvRow& row, std::string_view column) const {
    const auto place = file_.Column(column);
    return place && *place < row.Cells.size() ? row.Cells[*place].value_or("") : "";
  }

 private:
  const CsvFile file_;
};

// Make-up lies on the face that is there; everything else has a shape of its own.
bool HasShape(const Product& product) {
  return product.ProductType() == ProductType::Ozu &&
         (product.MetaCategoryId != MetaCategory::BeautyId || product.CategoryId == Category::HairStyles);
}

std::string ShapeOf(const Product& product, const Appearances& garments, const CsvRow& row) {
  std::string shape = ToText(product.CategoryId);
  for (const char* column : {"cut", "length", "neckline", "sleeve", "trim", "heel_cm", "sole_cm", "fringe"})
    shape += " " + garments.Cell(row, column);
  return shape;
}

}  // namespace

void CheckAppearances(const Catalogue& catalogue, Findings& findings) {
  const auto tables = catalogue.Content / "tables";
  const Appearances garments(tables / "garments.csv"), poses(tables / "poses.csv"), expressions(tables / "expressions.csv");
  std::map<int, int> templates;
  for (const auto& item : catalogue.All<Item>()) templates[item->ItemId] = item->AppLibrary3DTemplateId;

  std::map<int, std::string> shapes;  // by template
  for (const auto& product : catalogue.All<Product>()) {
    const ProductType type = product->ProductType();
    if (type == ProductType::Json) continue;  // a setting of the face, which its item holds
    const auto& list = type == ProductType::BodyAnimation ? poses : type == ProductType::FaceAnimation ? expressions : garments;
    const CsvRow* row = list.Find(product->ProductId);
    if (!row || list.Cell(*row, "name") != product->Name) {
      findings.Add("Product", product->ProductId, "nobody has said what \"{0}\" looks like", product->Name.value_or(""));
    } else if (HasShape(*product)) {
      const std::string shape = ShapeOf(*product, list, *row);
      if (shapes.emplace(templates[product->ItemId], shape).first->second != shape)
        findings.Add("Product", product->ProductId, "shares a template with products of another shape");
    }
  }
}
