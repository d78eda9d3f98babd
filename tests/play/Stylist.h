#pragma once
#include "tests/play/Person.h"

// How somebody plays who reads what a stage asks for.

void DressAndSubmit(Person& ann);  // from wherever she has got to in the dressing room, with all lessons
void ReadAll(Person& ann);         // thanks, rewards, news: one after the other
