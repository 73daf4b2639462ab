/// Unpacks a zip archive that came from outside.
#pragma once

#include <string>

/// Puts the archive's files into the folder, whose path ends in a slash, over those that are there. Nothing
/// arrives there before all of it has been read and found whole, and then all or nothing. A folder gives way to a
/// file of its name, and a file to a folder. One name that is empty, begins with "/", has a
/// ".." part or a backslash, or is 512 bytes or longer refuses the whole archive, and so does
/// one that grows beyond all measure. Works on the calling thread.
bool unpackArchive(const std::string& archivePath, const std::string& folder);
