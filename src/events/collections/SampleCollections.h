#pragma once
#include "events/collections/CollectionsService.h"

// A few collections for the gallery and for tests, half won. Gives the first one.
struct SampleCollections {
  static std::shared_ptr<Pellida::CollectionsEvent::Collection> Fill();
};
