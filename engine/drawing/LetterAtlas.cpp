/*
 * Packs letters into rows of one texture. Find gives a new letter its place and holds its points
 * in m_fresh; Update, called after the Finds and before the drawing, grows the texture and writes
 * the points. Places hold good until an Update that finds the atlas full, which forgets them all.
 */
#include "engine/drawing/LetterAtlas.h"

const LetterAtlas::Place& LetterAtlas::Find(const Font& font, std::uint32_t shape)
{
    const auto [entry, isNew] = m_places.try_emplace({&font, shape});
    Place& place = entry->second;
    if (!isNew)
        return place;
    Font::Field field = font.Trace(shape);
    if (m_free.x + field.size.x > Width) {
        // The next row begins under the tallest letter of this one.
        m_free = {0, m_free.y + m_rowHeight};
        m_rowHeight = 0;
    }
    if (m_free.y + field.size.y > MostHeight) {
        // The letter keeps its empty place and shows nothing until Update has cleared the atlas
        // and Find traces it again.
        m_isFull = true;
        return place;
    }
    place = {m_free, field.size, field.corner};
    m_rowHeight = std::max(m_rowHeight, field.size.y);
    m_free.x += field.size.x;
    if (field.size.x > 0)
        m_fresh.emplace_back(place.position, std::move(field));
    return place;
}

Sticker& LetterAtlas::FindSticker(const Font& font, std::uint32_t shape)
{
    const auto [entry, isNew] = m_stickers.try_emplace({&font, shape});
    if (isNew)
        entry->second.letter = font.Paint(shape);
    return entry->second;
}

void LetterAtlas::Grow(int height)
{
    Texture larger({Width, height}, GL_R16F);
    if (m_texture) {
        GLint reading = 0; // whoever draws may be in the middle of it
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &reading);
        const GlFramebuffer frame;
        glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture->Name(), 0);
        glBindTexture(GL_TEXTURE_2D, larger.Name());
        // Letters stay where they were, so that places given out before remain right.
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, Width, m_texture->Size().y);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(reading));
    }
    m_texture = std::move(larger);
}

const Texture& LetterAtlas::Update()
{
    int height = m_texture ? m_texture->Size().y : LeastHeight;
    // Rows that reach down to 600 turn 512 into 1024; doubling ends at MostHeight, which Find
    // keeps to.
    while (height < m_free.y + m_rowHeight)
        height *= 2;
    if (!m_texture || height > m_texture->Size().y)
        Grow(height);
    for (const auto& [position, field] : m_fresh)
        m_texture->Write(position, field.size, GL_RED, field.points.data(), GL_FLOAT);
    m_fresh.clear();
    if (m_isFull) { // the next drawing begins anew, with the letters that it needs
        m_places.clear();
        m_free = glm::ivec2(0);
        m_rowHeight = 0;
        m_isFull = false;
    }
    return *m_texture;
}
