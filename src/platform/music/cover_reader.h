#pragma once

#include <QImage>

/// Makes covers into the small squares that Vebo shows; null where there is none to be read.
namespace vebo::CoverReader {

/// The picture that the file is, or the one in this file of music, or else that of its folder.
QImage ofFile(const QString &path);
QImage ofBytes(QByteArray picture);

} // namespace vebo::CoverReader
