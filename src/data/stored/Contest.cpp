#include "data/stored/Contest.h"

namespace Tovani::KIV::DB::Stored {

DateTime Contest::VoteEndsDate() const { return ResultDate().AddHours(final_round_started ? 0 : -FinalRoundHours()); }

}  // namespace Tovani::KIV::DB::Stored
