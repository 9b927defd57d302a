/*
 * Gets a cover from where the player points, else out of the song's own file, and picks a colour
 * from it. A local file, a data address and a download each lead to MusicFiles, which gives an
 * image; a null image stands for each failure until `load` turns it into nullopt. `accent` needs
 * no state and works on a finished image.
 */
#include "skills/music/artwork.h"

#include <array>

#include "platform/music_files.h"

namespace vebo {

Task<std::optional<QImage>> Artwork::load(Source source) {
    QImage cover = co_await picture(source);
    if (cover.isNull() && !source.song.isEmpty())
        cover = co_await MusicFiles::cover(clock_, source.song);
    co_return cover.isNull() ? std::nullopt : std::optional(cover);
}

Task<QImage> Artwork::picture(Source source) {
    if (source.picture.isLocalFile())
        co_return co_await MusicFiles::cover(clock_, source.picture.toLocalFile());
    QByteArray bytes;
    // For "data:image/png;base64,AAAA" the path is "image/png;base64,AAAA", so the picture is what
    // follows its first comma.
    if (source.picture.scheme() == "data")
        bytes = QByteArray::fromBase64(source.picture.path().section(',', 1).toLatin1());
    else if (source.isRemote())
        bytes = (co_await download(source.picture)).value_or(QByteArray());
    if (bytes.isEmpty())
        co_return QImage();
    co_return co_await MusicFiles::coverFromBytes(clock_, bytes);
}

Task<Result<QByteArray>> Artwork::download(QUrl address) {
    constexpr qsizetype mostBytes = 8 << 20;
    HttpReply reply = http_.send({.url = address, .idleLimit = 10s});
    if (CO_TRY(co_await reply.status()) != 200)
        co_return failure(Error::Code::notFound, {});
    QByteArray bytes;
    // Checked after each piece: exactly 8388608 bytes may still pass, while one byte more ends in
    // the failure below.
    while (bytes.size() <= mostBytes) {
        const std::optional<QByteArray> more = CO_TRY(co_await reply.read());
        if (!more)
            co_return bytes;
        bytes += *more;
    }
    co_return failure(Error::Code::invalid, {}, "too large for a cover");
}

std::optional<QColor> Artwork::accent(const QImage &cover) {
    struct Share {
        float weight = 0, hue = 0, saturation = 0; ///< the latter two times the weight
    };
    constexpr int side = 16;
    std::array<Share, 12> hues;
    const QImage small = cover.scaled(side, side);
    for (int pixel = 0; pixel < side * side; ++pixel) {
        const QColor color = small.pixelColor(pixel % side, pixel / side).toHsv();
        const float weight = color.saturationF() * color.valueF();
        // This also keeps out greys, whose hue is -1 and would give an index far outside the
        // array.
        if (weight < 0.1F)
            continue;
        // Twelve bins of 30 degrees each: hue 45 goes to bin 1, hue 359 to bin 11.
        Share &share = hues[size_t(color.hue()) * hues.size() / 360];
        share.weight += weight;
        share.hue += weight * color.hueF();
        share.saturation += weight * color.saturationF();
    }
    const Share best = std::ranges::max(hues, {}, &Share::weight);
    if (best.weight < 2)
        return std::nullopt;
    // The weighted means are capped because float sums may come out slightly above 1.
    return QColor::fromHsvF(std::min(best.hue / best.weight, 1.0F),
                            std::min(best.saturation / best.weight, 0.65F), 1)
        .toRgb();
}

} // namespace vebo
