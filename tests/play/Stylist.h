#pragma once
#include "data/db/Product.h"
#include "tests/play/Person.h"

// How somebody plays who reads what a stage asks for.

void DressAndSubmit(Person& ann);  // from wherever she has got to in the dressing room, with all lessons
void ReadAll(Person& ann);         // thanks, rewards, news: one after the other

// Opens a piece of the rail that is sold for coins, and returns it. Which ones hang in front is drawn by lot at each start, and those of a
// deal show no price.
std::shared_ptr<Tovani::KIV::DB::Product> TapAPrice(Person& ann);
