#pragma once

#include "engine/drawing/Artwork.h"
#include "engine/script/Moves.h"
#include "game/people/Student.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

// One of the punishments, and the picture with which it is announced.
struct PunishmentData {
    PunishmentType type = PunishmentType::NONE;
    Resource<Artwork> punishmentIcon;
    BOOST_DESCRIBE_CLASS(PunishmentData, (), (type, punishmentIcon), (), ())
};

// A punishment that the player carries out on the row before him. It raises GameplayEvents::EndPunishment when it is
// done; whoever was spared is relieved, and behind a curtain the day goes on.
class PunishmentController : public Component, public Playable {
public:
    PunishmentType Type() const { return m_punishmentType; }
    static const std::vector<Ref<Student>>& Row(); // on whom it is carried out

    virtual void Config() { Owner()->SetActive(true); } // before the player has decided
    virtual void BeginPunishment() { m_inputEnabled = true; }
    void EndPunishment();

    void OfferMoves(Moves&) const override { }
    void OnFailed() override; // it is over then

protected:
    virtual void Stop() { }
    void Punish(Student* student); // counts once
    bool IsPunished(const Student* student) const;

    bool m_inputEnabled = false;

private:
    Routine GoOn();

    PunishmentType m_punishmentType = PunishmentType::NONE;
    float m_secondsOfRelief = 1;
    std::vector<Ref<Student>> m_punished;

    BOOST_DESCRIBE_CLASS(PunishmentController, (Component), (), (), (m_punishmentType, m_secondsOfRelief))
};
