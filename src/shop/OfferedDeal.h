#pragma once
#include <memory>

namespace Tovani::KIV::DB { class DealTheme; }

// The deals of a challenge's theme, while the player can still have them; or none.
std::shared_ptr<Tovani::KIV::DB::DealTheme> OfferedDeal(int dealThemeId);
