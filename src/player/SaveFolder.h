#pragma once

// Keeps the save folder for this program until it ends. False while another one plays from it.
bool ClaimSaveFolder();
