#pragma once

class Texture;

// Until the player has a picture of her own in her profile, a photo of a look gives one.
void KeepAsFirstPortrait(const Texture& photo);
