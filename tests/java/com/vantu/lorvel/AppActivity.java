package com.vantu.lorvel;

/** Loads the game's library as the application does, and calls what it exports. */
public class AppActivity {
    static native void writeVersion(String installedVersion);

    static native void showUpdateMessage(String text);

    static native void onLbCheckUpgradeDone(String result);

    /** Arguments: the library, an old file, the new file to make, and a patch. Ends with the patcher's result. */
    public static void main(String[] arguments) {
        System.load(arguments[0]);
        writeVersion("1.2.3");
        showUpdateMessage("发现新版本");
        onLbCheckUpgradeDone("4");
        ChannelSdk.onCallback("{\"method\":\"OnInitSuc\"}");
        int result = Update.patcher(arguments[1], arguments[2], arguments[3]);
        // What still runs in the library has no say in the result.
        Runtime.getRuntime().halt(result);
    }
}
