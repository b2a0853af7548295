#pragma once

#include "boot/AdsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "game/records/GameAssets.h"

// As long as it is there somebody looks in from the side of the stage, and no banner covers him.
class PopOutCharacterSpawner : public Component {
public:
    void OnCreated() override
    {
        if (const Template* const character = GameplaySettings::Instance().vipPopoutCharacterObj.Get())
            m_spawnedObj = character->Instantiate();
        Riredara::Ads->SetBannerAdsEnabled(false);
    }
    void OnDestroyed() override
    {
        if (m_spawnedObj)
            Tween::Position(m_spawnedObj.Get(), m_spawnedObj->Position() - glm::vec3(0.8f, 0, 0), 0.3f)
                .Ease(Easing::InQuad)
                .Then({m_spawnedObj.Get(), &SceneObject::Destroy});
        Riredara::Ads->SetBannerAdsEnabled(true);
    }

private:
    Ref<SceneObject> m_spawnedObj;

    BOOST_DESCRIBE_CLASS(PopOutCharacterSpawner, (Component), (), (), ())
};
