#pragma once
#include <memory>
#include <vector>

namespace Tovani::KIV::DB { class Product; }

// What challenges judge: all that she wears, her pose and her expression twice. The default clothes count only when asked for.
std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> WornLook(bool includedDefault);
