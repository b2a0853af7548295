/*
 * Shows the amount of one resource as a number that runs after the real one. A change sets a new
 * goal through SetValue, and CountOn, an endless routine that starts anew at each enabling, brings
 * the shown number closer step by step.
 */
#include "kit/progress/ResourcesWidget.h"

#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "toolkit/MathHelper.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

void ResourcesWidget::OnCreated()
{
    // This must precede Init, which asks for the amount.
    if (m_registers && !ResourcesManager::Instance()->IsRegistered(m_resource))
        ResourcesManager::Instance()->RegisterResource(m_resource);
    ResourcesManager::ResourceValueChanged += {this, &ResourcesWidget::TakeChange};
    Init();
}

void ResourcesWidget::OnEnabled()
{
    m_counting.Stop();
    m_counting = StartRoutine(CountOn()); // it ended when the screen went
}

void ResourcesWidget::Init()
{
    SetValue(ResourcesManager::Instance()->GetResource(m_resource), false);
}

void ResourcesWidget::TakeChange(const std::string& resource, std::int64_t newValue)
{
    if (resource == m_resource)
        SetValue(newValue, true);
}

void ResourcesWidget::SetValue(std::int64_t newValue, bool animate)
{
    // The run starts at the former goal: if 10 is shown on the way to 50 and 80 arrives, it goes
    // on from 50.
    if (newValue != m_value)
        m_followValue = std::exchange(m_value, newValue);
    if (!animate)
        m_followValue = newValue;
    Show();
}

void ResourcesWidget::Show()
{
    m_currentValue->SetText(
        m_resourcePrefix
        + MoneyHelper::Format(static_cast<double>(m_followValue), Tovalo::GetLocalisedText("Generic.NumberFormat"))
        + m_resourceSuffix);
}

Routine ResourcesWidget::CountOn()
{
    // The wait is in the loop header so that continue passes through it too.
    for (;; co_await Seconds(m_valueDelay)) {
        if (m_followValue == m_value)
            continue;
        // From 0 to 64 at speed 4 the steps are 16, 12, 9.
        const std::int64_t step =
            MathHelper::ToLong((static_cast<long double>(m_value) - m_followValue) / std::max(m_valueInterpSpeed, 1));
        // When the part comes to 0, a step of 1 still reaches the goal.
        m_followValue += step != 0 ? step : m_value > m_followValue ? 1 : -1;
        m_hapticTimer += Time::Delta();
        if (m_hapticsEnabled && m_hapticTimer >= m_timeBetweenHaptics) {
            m_hapticTimer -= m_timeBetweenHaptics;
            Riredara::Haptics->Trigger(m_hapticType);
        }
        Show();
    }
}
