#pragma once

// The names of tags and layers that code looks for and content gives.
struct TagsAndLayers {
    static constexpr const char* TAG_UI_CAMERA = "UICamera";
    static constexpr const char* TAG_PAPER_CAMERA = "PaperCamera";

    static constexpr const char* LAYER_DEFAULT = "Default";
    static constexpr const char* LAYER_DRAWING = "DrawingLayer";
    static constexpr const char* LAYER_TEACHER_DESK = "TeacherDesk";
    static constexpr const char* LAYER_STUDENT_HITBOX = "StudentHitbox";
    static constexpr const char* LAYER_CHARACTER = "Character";
    static constexpr const char* LAYER_SCANNED_ITEM = "ScannedItems";
};
