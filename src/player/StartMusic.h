#pragma once

// Plays, or is silent, as the player has set it: in his record, or on this device while that isn't here.
void StartMusic();
