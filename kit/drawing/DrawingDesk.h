/*
 * Carries a drawing from one sheet to another as text, either in one go or through the player.
 * Copy and Replay each clear what the other has left before they show their own, and do nothing
 * while the sheet has no text.
 */
#pragma once

#include "kit/drawing/AutoDrawingPlayer.h"
#include "kit/drawing/DrawingArea.h"
#include "kit/drawing/DrawStringData.h"

// What is drawn on one sheet appears on another: at once, or as it would be drawn.
class DrawingDesk : public Component {
public:
    void Copy()
    {
        if (!HasDrawing())
            return;
        m_player->StopDrawing();
        m_player->ClearDrawing();
        m_copy->DrawString(m_area->GetStringOutPut());
    }
    void Replay()
    {
        if (!HasDrawing())
            return;
        m_copy->CleanUp();
        // Without pairs this loads nothing and just empties the store, so the drawing added next
        // is its first. Add also supplies the times, which the text lacks.
        DrawingDataParse::Instance()->LoadDataForLevel({});
        DrawingDataParse::Instance()->Add({{.drawing = DrawingText::Read(m_area->GetStringOutPut())}});
        m_player->StartDrawing(m_robot, 0);
    }

private:
    bool HasDrawing() const { return !m_area->GetStringOutPut().empty(); }

    Ref<DrawingArea> m_area;
    Ref<DrawStringData> m_copy;
    Ref<AutoDrawingPlayer> m_player;
    AIControl m_robot;

    BOOST_DESCRIBE_CLASS(DrawingDesk, (Component), (Copy, Replay), (), (m_area, m_copy, m_player, m_robot))
};
