package com.vantu.lorvel;

class Update {
    static native int patcher(String oldFile, String newFile, String patchFile);
}
