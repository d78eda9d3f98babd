#pragma once
#include <memory>

namespace Tovani::KIV::DB { class Contest; }

std::shared_ptr<Tovani::KIV::DB::Contest> SampleContest();  // for the gallery
