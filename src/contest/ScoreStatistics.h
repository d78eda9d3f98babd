#pragma once

// A new result changes what the profile says of the player: the best score and the average one.
void CountScore(int scorePercent);
