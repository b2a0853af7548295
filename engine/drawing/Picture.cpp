/*
 * Turns the bytes of PNG and JPEG files into pixels, writes pixels as PNG and compares two
 * pictures. Decode hands the bytes to Read, which limits their number and picks the reader by the
 * first two bytes. Both readers check the sides given in the header before they make room for
 * pixels. An empty string from them means success, any other is the problem, upon which Decode
 * drops whatever was half read.
 */
#include "engine/drawing/Picture.h"

#include "engine/core/Log.h"

#include <glm/common.hpp>

#include <algorithm>
#include <array>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <jerror.h>
#include <jpeglib.h>
#include <png.h>
#include <utility>

namespace {

constexpr const char* TooLarge = "too large";

// A side of exactly 4096 still passes, so the pixels take at most 4096 * 4096 * 4 bytes, which is
// 64 MiB.
bool IsTooLarge(unsigned width, unsigned height)
{
    return std::max(width, height) > Picture::LongestSide;
}

// Without its texts and the like: libpng unpacks them before anything else, and a few bytes can stand for gigabytes.
std::string OnlyPicture(std::string_view png)
{
    constexpr std::size_t Signature = 8, Frame = 12; // a part's size, name and checksum
    std::string kept(png.substr(0, Signature));
    png.remove_prefix(kept.size());
    while (png.size() >= Frame) {
        // The size comes with its highest byte first: 0, 0, 1, 2 makes 258, and the whole part is
        // then 270 bytes long.
        std::uint32_t size = 0;
        for (const char byte : png.substr(0, 4))
            size = size << 8 | static_cast<unsigned char>(byte);
        // A size beyond the end is cut to what is there. A part still has at least the 12 bytes of
        // its frame, so each round shortens the rest and the loop ends.
        const std::string_view part = png.substr(0, std::min<std::size_t>(size, png.size()) + Frame);
        for (const std::string_view seen : {"IHDR", "PLTE", "tRNS", "gAMA", "cHRM", "sRGB", "IDAT", "IEND"})
            if (part.substr(4, 4) == seen)
                kept += part;
        png.remove_prefix(part.size());
    }
    return kept;
}

std::string ReadPng(std::string_view all, Picture& picture)
{
    const std::string bytes = OnlyPicture(all);
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&file, bytes.data(), bytes.size()))
        return file.message;
    if (IsTooLarge(file.width, file.height)) {
        // Only needed on this early way out: png_image_finish_read frees the reader's memory
        // itself, whether it succeeds or not.
        png_image_free(&file);
        return TooLarge;
    }
    file.format = PNG_FORMAT_RGBA;
    file.flags |= PNG_IMAGE_FLAG_16BIT_sRGB; // as all others are
    picture = Picture({file.width, file.height});
    return png_image_finish_read(&file, nullptr, picture.pixels.data(), 0, nullptr) ? "" : file.message;
}

// libjpeg reports a mistake in a call that must not return. The way out is a jump back to where reading began, so
// nothing that has a destructor may live in between.
class JpegReader {
public:
    JpegReader()
    {
        // This fills in the whole table of handlers, so our own have to be set after it. They are
        // plain functions without a capture and find their reader through client_data.
        m_file.err = jpeg_std_error(&m_errors);
        m_file.client_data = this;
        m_errors.error_exit = [](j_common_ptr file) {
            JpegReader& reader = Of(file);
            reader.m_errors.format_message(file, reader.m_message.data());
            reader.GiveUp(reader.m_message.data());
        };
        // Warnings don't stop libjpeg by themselves. A file that ends too early would be filled up
        // and pass as whole, so that one is made an error.
        m_errors.emit_message = [](j_common_ptr file, int) {
            if (file->err->msg_code == JWRN_JPEG_EOF) // the rest is harmless
                file->err->error_exit(file);
        };
        // Called again and again while libjpeg works, also inside jpeg_start_decompress, which
        // reads all scans of a progressive file before it returns. Scan 50 may pass, scan 51 ends
        // the reading.
        m_progress.progress_monitor = [](j_common_ptr file) {
            if (Of(file).m_file.input_scan_number > MostScans)
                Of(file).GiveUp("too many scans");
        };
    }
    // Also right if creating failed: the struct starts as zeros, and libjpeg leaves alone what has
    // no memory manager yet.
    ~JpegReader() { jpeg_destroy_decompress(&m_file); }
    JpegReader(const JpegReader&) = delete;
    JpegReader& operator=(const JpegReader&) = delete;

    std::string Read(std::string_view bytes, Picture& picture)
    {
        // Gives 0 when the way out is set up and 1 when GiveUp jumps back here. It stands before
        // the first call of libjpeg because creating can fail too. The problem is kept in a
        // member, since a local variable changed after this point could have lost its value.
        if (setjmp(m_wayOut) != 0)
            return m_problem;
        jpeg_create_decompress(&m_file);
        // Has to follow jpeg_create_decompress, which clears the struct except for err and
        // client_data.
        m_file.progress = &m_progress;
        jpeg_mem_src(&m_file, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
        jpeg_read_header(&m_file, TRUE);
        if (IsTooLarge(m_file.image_width, m_file.image_height))
            return TooLarge;
        // libjpeg doesn't turn four inks into RGB, so they are read as they are and mixed
        // afterwards. Either way a pixel takes four bytes, which the rows below count on.
        const bool isForPrint = m_file.num_components == 4;
        m_file.out_color_space = isForPrint ? JCS_CMYK : JCS_EXT_RGBA;
        jpeg_start_decompress(&m_file);
        picture = Picture({m_file.output_width, m_file.output_height});
        while (m_file.output_scanline < m_file.output_height) {
            // Rows go straight into the picture: in one 100 pixels wide, row 2 begins at byte 800.
            JSAMPROW row = &picture.pixels[std::size_t{m_file.output_scanline} * m_file.output_width * 4];
            jpeg_read_scanlines(&m_file, &row, 1);
        }
        if (isForPrint)
            MixInks(picture);
        return "";
    }

private:
    // An encoder makes ten of them. Each costs a walk over the whole picture, and a small file has room for thousands.
    static constexpr int MostScans = 50;

    static JpegReader& Of(j_common_ptr file) { return *static_cast<JpegReader*>(file->client_data); }

    [[noreturn]] void GiveUp(const char* problem)
    {
        m_problem = problem;
        std::longjmp(m_wayOut, 1);
    }

    // Cyan, magenta, yellow and black, all of them stored as what they leave of the light.
    static void MixInks(Picture& picture)
    {
        for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
            std::uint8_t* const pixel = &picture.pixels[i];
            // Black dims each of the other three: 200 with a black of 128 becomes 200 * 128 / 255
            // = 100. Its byte is needed until all three are done and only then becomes the
            // opacity.
            for (int part = 0; part < 3; ++part)
                pixel[part] = static_cast<std::uint8_t>(pixel[part] * pixel[3] / 255);
            pixel[3] = 255;
        }
    }

    jpeg_decompress_struct m_file{};
    jpeg_error_mgr m_errors{};
    jpeg_progress_mgr m_progress{};
    std::jmp_buf m_wayOut{};
    std::array<char, JMSG_LENGTH_MAX> m_message{};
    const char* m_problem = "";
};

std::string Read(std::string_view bytes, Picture& picture)
{
    if (bytes.size() > Picture::LargestFile)
        return TooLarge;
    return bytes.starts_with("\xFF\xD8") ? JpegReader().Read(bytes, picture) : ReadPng(bytes, picture);
}

} // namespace

Picture Picture::Decode(std::string_view bytes, std::string* problem)
{
    Picture picture;
    std::string whyNot = Read(bytes, picture);
    if (!whyNot.empty())
        picture = {};
    if (problem)
        *problem = std::move(whyNot);
    return picture;
}

bool Picture::SavePng(const std::filesystem::path& file) const
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(size.x);
    png.height = static_cast<png_uint_32>(size.y);
    png.format = PNG_FORMAT_RGBA;
    if (png_image_write_to_file(&png, file.c_str(), 0, pixels.data(), 0, nullptr))
        return true;
    Log::Error("the picture " + file.string() + " can't be written: " + png.message);
    return false;
}

float Likeness(const Picture& a, const Picture& b, int tolerance, glm::ivec2 shift)
{
    if (a.size != b.size || a.IsEmpty())
        return 0;
    const glm::ivec2 last = a.size - 1;
    const auto row = [&](const Picture& picture, int y) {
        return &picture.pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(a.size.x) * 4];
    };
    int alike = 0, all = 0;
    for (int y = 0; y <= last.y; ++y) {
        const std::uint8_t* here = row(a, y);
        // Beyond its edges the second picture repeats its outermost pixels: with a shift of 3 and
        // a last column of 9, columns 6 to 9 are all compared with column 9.
        const std::uint8_t* const others = row(b, std::clamp(y + shift.y, 0, last.y));
        for (int x = 0; x <= last.x; ++x, here += 4) {
            const std::uint8_t* const there = others + std::clamp(x + shift.x, 0, last.x) * 4;
            if (there[3] < 255)
                continue;
            const auto isNear = [&](int part) { return std::abs(here[part] - there[part]) <= tolerance; };
            alike += isNear(0) && isNear(1) && isNear(2) && isNear(3);
            ++all;
        }
    }
    // With 4 opaque pixels in the second picture and 3 of them alike, this is 0.75. Without any
    // opaque ones it is 0, not 1.
    return all ? static_cast<float>(alike) / static_cast<float>(all) : 0;
}
