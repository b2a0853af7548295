/*
 * Shows a stored message as a growing beginning of itself, from a routine that waits after each
 * step. SetText and FinishMessage stop the routine before they touch the label, so an older text
 * can't write over what they put there.
 */
#include "toolkit/extras/TextWriter.h"

#include "boot/AudioAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"

#include <utility>

void TextWriter::OnCreated()
{
    if (!m_textComp)
        m_textComp = Get<Label>();
}

void TextWriter::SetText(const std::string& text, float typeSpeed, Callback<> callback)
{
    StopRoutines();
    m_textComp->SetText("");
    m_message = text;
    m_typeSpeed = typeSpeed;
    StartRoutine(Write(std::move(callback)));
}

void TextWriter::FinishMessage()
{
    StopRoutines();
    m_textComp->SetText(m_message);
}

void TextWriter::ClearMessage()
{
    m_textComp->SetText("");
}

Routine TextWriter::Write(Callback<> callback)
{
    for (std::size_t at = 0; at < m_message.size();) {
        at = EndOfStep(at);
        m_textComp->SetText(std::string_view(m_message).substr(0, at));
        // The flag turns at each step, whether or not audio is enabled, and keeps its value from
        // one message to the next.
        if (std::exchange(m_sound, !m_sound) && QXConfig::Audio().m_enabled)
            Riredara::Audio->PlaySFX(Sounds().Talk);
        co_await Seconds(m_typeSpeed);
    }
    callback();
}

// What has a tag of one letter comes at once, with the letter behind it: <b>now</b>!
std::size_t TextWriter::EndOfStep(std::size_t at) const
{
    if (m_textComp->Style().rich && m_message[at] == '<' && at + 2 < m_message.size() && m_message[at + 2] == '>') {
        // In "<b>now</b>!" the closing tag is found at 6, so at becomes 10, and the loop below
        // adds the "!" to make 11.
        const std::size_t end = m_message.find(std::string("</") + m_message[at + 1] + ">", at);
        if (end != m_message.npos && end + 4 < m_message.size())
            at = end + 4;
    }
    // Goes on by at least one byte, which is what brings the loop in Write to its end.
    do
        ++at;
    while (at < m_message.size() && (m_message[at] & 0xC0) == 0x80); // the rest of a letter of several bytes
    return at;
}
