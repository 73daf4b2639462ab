/// Rebuilds a file from its old version and a binary patch in the "BSDIFF40" format.
#pragma once

/// The arguments are the program's own name, the old file, the new file to write, and the patch. Gives 0 when
/// the new file was written whole, −1 when there is no patch to open, and 1 for everything else: then nothing
/// has been written. Works on the calling thread and keeps no state.
int bspatch(const char* const arguments[4]);
