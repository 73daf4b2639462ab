package com.vantu.lorvel;

class ChannelSdk {
    static native void onCallback(String envelope);
}
