/*
 * Holds the names by which code and content refer to the same tags and layers, as plain
 * compile-time text. Each must match its counterpart in content letter for letter. They are C
 * strings, so compare them by content: == between two of them compares addresses.
 */
#pragma once

struct Tags {
    static constexpr const char* UNTAGGED = "Untagged";
    static constexpr const char* RESPAWN = "Respawn";
    static constexpr const char* FINISH = "Finish";
    static constexpr const char* EDITOR_ONLY = "EditorOnly";
    static constexpr const char* MAIN_CAMERA = "MainCamera";
    static constexpr const char* PLAYER = "Player";
    static constexpr const char* GAME_CONTROLLER = "GameController";
    static constexpr const char* UICAMERA = "UICamera";
    static constexpr const char* PAPER_CAMERA = "PaperCamera";
    static constexpr const char* BUTTON = "Button";
};

// The names of tags and layers that code looks for and content gives.
struct TagsAndLayers {
    // The two camera tags repeat the texts of Tags::UICAMERA and Tags::PAPER_CAMERA; change them
    // together.
    static constexpr const char* TAG_UI_CAMERA = "UICamera";
    static constexpr const char* TAG_PAPER_CAMERA = "PaperCamera";

    static constexpr const char* LAYER_DEFAULT = "Default";
    static constexpr const char* LAYER_DRAWING = "DrawingLayer";
    static constexpr const char* LAYER_TEACHER_DESK = "TeacherDesk";
    static constexpr const char* LAYER_STUDENT_HITBOX = "StudentHitbox";
    static constexpr const char* LAYER_CHARACTER = "Character";
    // The text is plural though the constant is not.
    static constexpr const char* LAYER_SCANNED_ITEM = "ScannedItems";
};
