#pragma once
#include "challenges/RequirementElementView.h"

namespace Tovani::KIV::DB {
class Request;
class RequestStar;
}

// What a customer says to a look: points for all that she finds, and the stars for their sum.
struct RequestVerdict {
  RequirementList::Items Requirements, Bonuses, Restrictions;
  int Score = 0;
  std::shared_ptr<Tovani::KIV::DB::RequestStar> Star;

  static RequestVerdict Of(const Tovani::KIV::DB::Request& request);  // of what she wears now
};
