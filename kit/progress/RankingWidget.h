#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "kit/progress/RankingManager.h"

#include <string>
#include <vector>

// One row of a ranking.
class RankingCell : public Component {
public:
    void Init(const RankedPlayer& player, int position); // 0 for the first

private:
    std::string m_pointsFormat = "Ranking.Points";
    Ref<Image> m_background, m_icon;
    Ref<Label> m_nameText, m_pointsText, m_positionText;
    int m_fontSizeChangePerPosition = 0; // how much smaller each name is than the one above
    bool m_colorLocalPlayerDifferent = false;
    Colour m_otherBackgroundColor{0, 0, 0}, m_playeBackgroundrColor{0.5f, 0.5f, 0.5f};
    Colour m_otherTextColor{0, 0, 0}, m_playerTextColor{0.5f, 0.5f, 0.5f};
    bool m_colorWinningPositions = true; // the icon
    Colour m_firstColor{1, 0.92156863f, 0.015686275f}, m_secondColor{0.5f, 0.5f, 0.5f}, m_thirdColor{1, 0, 1},
        m_normalColor{0, 0, 0};

    float m_fontSize = 0; // as the template has it

    BOOST_DESCRIBE_CLASS(RankingCell, (Component), (), (),
                         (m_pointsFormat, m_background, m_icon, m_nameText, m_pointsText, m_positionText,
                          m_fontSizeChangePerPosition, m_colorLocalPlayerDifferent, m_otherBackgroundColor,
                          m_playeBackgroundrColor, m_otherTextColor, m_playerTextColor, m_colorWinningPositions,
                          m_firstColor, m_secondColor, m_thirdColor, m_normalColor))
};

// The ranking as it was when this appeared: how a round ended.
class RankingWidget : public Component {
public:
    void OnStarted() override;

private:
    Resource<Template> m_cellModel;
    Ref<LayoutGroup> m_layout;

    BOOST_DESCRIBE_CLASS(RankingWidget, (Component), (), (), (m_cellModel, m_layout))
};

// The first few at any moment, and the player below them if he isn't one.
class RealTimeRankingWidget : public Component {
public:
    void OnCreated() override;

private:
    void Show();

    std::vector<Ref<RankingCell>> m_elements;
    Ref<RankingCell> m_extraElement;

    BOOST_DESCRIBE_CLASS(RealTimeRankingWidget, (Component), (), (), (m_elements, m_extraElement))
};
