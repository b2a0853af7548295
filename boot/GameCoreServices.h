#pragma once

class BaseBank;
class ProgressManager;

// How far the player has come, and the player's money. Reached through Riredara::GameCore.
struct GameCoreServices {
    ProgressManager* progress = nullptr;
    BaseBank* bank = nullptr; // null if the program does without
};
