#pragma once

#include "engine/drawing/Font.h"
#include "engine/drawing/Texture.h"

#include <optional>
#include <unordered_map>

// A letter that is a coloured picture has a texture of its own.
struct Sticker {
    Font::ColouredLetter letter;
    std::optional<Texture> texture; // from the first drawing
};

// All letters that were drawn so far, side by side in one texture, which grows with them. A letter is traced when it is
// first needed.
class LetterAtlas {
public:
    struct Place {
        glm::vec2 position{0}, size{0}; // in the texture, in points
        glm::vec2 corner{0}; // the top left, from the base line, in points
    };
    // A place without size has nothing to show. Needs no graphics card.
    const Place& Find(const Font& font, std::uint32_t shape);

    Sticker& FindSticker(const Font& font, std::uint32_t shape);

    // All letters that were found since the last call are in it.
    const Texture& Update();

private:
    static constexpr int Width = 1024, LeastHeight = 512, MostHeight = 4096;

    void Grow(int height);

    struct Key {
        const Font* font;
        std::uint32_t shape;

        friend bool operator==(const Key&, const Key&) = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const
        {
            return std::hash<const Font*>()(key.font) ^ key.shape * 0x9E3779B1;
        }
    };

    std::unordered_map<Key, Place, Hash> m_places;
    std::unordered_map<Key, Sticker, Hash> m_stickers;
    std::vector<std::pair<glm::ivec2, Font::Field>> m_fresh; // not yet in the texture
    glm::ivec2 m_free{0}; // where the next letter goes
    int m_rowHeight = 0;
    bool m_isFull = false;
    std::optional<Texture> m_texture;
};
