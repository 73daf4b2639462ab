/*
 * Plays sounds through SDL_mixer on a single thread that owns the device, the music and the
 * decoded effects. The calls of `Audio` check that the file exists, update a few atomics and queue
 * a job; the thread takes the jobs in the order of asking. Each piece of music has a number, which
 * lets the caller's side and the device's side tell whether they speak of the same one. So
 * `isMusicPlaying` answers from the atomics, without waiting for the thread.
 */
#include "engine/sound/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#ifdef HAS_ALSA
#include <alsa/asoundlib.h>
#endif

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <set>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

// An effect that finds all of these channels busy isn't heard.
constexpr int kEffectsAtOnce = 24;

#ifdef HAS_ALSA
/// Without a sound card ALSA has a dozen lines to say; the game says it in one.
void keepAlsaQuiet(const char*, int, const char*, int, const char*, ...) {}
#endif

void (*gWitness)(const std::string&) = nullptr;
/// The number of the music that was asked for last; 0 when it was stopped, has ended or can't be played.
std::atomic<int> gMusic = 0;
/// The one that the device plays.
std::atomic<int> gMusicOnDevice = 0;
// Read by the sound thread when a piece is ready, so that a pause asked for during loading takes
// hold at once.
std::atomic<bool> gMusicPaused = false;

/// Owns the device and everything that was decoded; the game only leaves it notes of what to do.
class SoundThread {
public:
    static SoundThread& getInstance() {
        static SoundThread thread;
        return thread;
    }

    void ask(std::function<void(SoundThread&)> job) {
        std::lock_guard lock(mMutex);
        mJobs.push_back(std::move(job));
        mWake.notify_one();
    }

    void playMusic(int number, const std::string& path, bool loops) {
        // Comes before the two steps below. Halting makes SDL_mixer call `musicHasEnded`, which
        // must still see the old number, or it would report the new music as ended. The old music
        // also reads from `mMusicFile`, which is about to be replaced.
        stopMusic();
        gMusicOnDevice = number;
        // It is decoded while it plays: the bytes stay.
        mMusicFile = Files::read(path).value_or("");
        mMusic =
            Mix_LoadMUS_RW(SDL_RWFromConstMem(mMusicFile.data(), static_cast<int>(mMusicFile.size())), 1);
        if (!mMusic || Mix_PlayMusic(mMusic, loops ? -1 : 1) != 0) {
            logError("sound", "can't play %s: %s", path.c_str(), Mix_GetError());
            musicHasEnded();
        } else if (gMusicPaused) {
            Mix_PauseMusic();
        }
    }

    void stopMusic() {
        Mix_HaltMusic();
        if (mMusic) Mix_FreeMusic(mMusic);
        mMusic = nullptr;
    }

    void playEffect(const std::string& path) {
        // A null stays in the map for a file that can't be decoded, so it is neither read nor
        // logged again.
        auto [effect, isNew] = mEffects.try_emplace(path, nullptr);
        if (isNew) {
            // May die at the end of the block, unlike the bytes of the music: an effect is decoded
            // as a whole.
            std::string file = Files::read(path).value_or("");
            effect->second =
                Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
            if (!effect->second) logError("sound", "can't play %s: %s", path.c_str(), Mix_GetError());
        }
        if (effect->second) Mix_PlayChannel(-1, effect->second, 0);
    }

private:
    // A thread of SDL's own: only such ones give back what SDL keeps for each thread.
    SoundThread() : mThread(SDL_CreateThread(run, "sound", this)) {}
    ~SoundThread() {
        // An empty function is the sign to end. Jobs queued before it are still taken, and the
        // thread is waited for before the members it uses are destroyed.
        ask(nullptr);
        SDL_WaitThread(mThread, nullptr);
    }

    static int run(void* self) {
        static_cast<SoundThread*>(self)->run();
        return 0;
    }

    void run() {
#ifdef HAS_ALSA
        snd_lib_error_set_handler(keepAlsaQuiet);
#endif
        bool hasDevice =
            SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
        if (hasDevice) {
            Mix_AllocateChannels(kEffectsAtOnce);
            Mix_HookMusicFinished(musicHasEnded);
        } else {
            logInfo("sound", "no sound device: the game is silent (%s)", SDL_GetError());
        }
        // Without a device the jobs are taken and thrown away, so the queue doesn't grow and the
        // sign to end is still reached.
        while (auto job = nextJob())
            if (hasDevice) job(*this);
        // The program's end may have closed the device already.
        if (!hasDevice || !SDL_WasInit(SDL_INIT_AUDIO)) return;
        stopMusic();
        Mix_HaltChannel(-1);
        for (auto& [path, effect] : mEffects)
            if (effect) Mix_FreeChunk(effect);
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    // Called by SDL_mixer, possibly on its audio thread, and by `playMusic` on failure. It clears
    // `gMusic` only if no other music was asked for since: when 3 ends on the device and 4 is
    // already wanted, the comparison fails and 4 stays.
    static void musicHasEnded() {
        int number = gMusicOnDevice;
        gMusic.compare_exchange_strong(number, 0);
    }

    std::function<void(SoundThread&)> nextJob() {
        std::unique_lock lock(mMutex);
        mWake.wait(lock, [this] { return !mJobs.empty(); });
        // Moved out under the lock but run after it is released, so a slow decode doesn't hold up
        // `ask`.
        auto job = std::move(mJobs.front());
        mJobs.erase(mJobs.begin());
        return job;
    }

    std::mutex mMutex;
    std::condition_variable mWake;
    std::vector<std::function<void(SoundThread&)>> mJobs;
    Mix_Music* mMusic = nullptr;
    std::string mMusicFile;
    std::unordered_map<std::string, Mix_Chunk*> mEffects;
    // Declared last, so that the mutex, the queue and the rest exist before the thread starts to
    // use them.
    SDL_Thread* mThread;
};

bool isThere(const std::string& path) {
    // Told before the check, so it also hears of files that are missing.
    if (gWitness) gWitness(path);
    if (Files::exists(path)) return true;
    static std::set<std::string> missing;
    if (missing.insert(path).second) logError("sound", "no such file: %s", path.c_str());
    return false;
}

void ask(std::function<void(SoundThread&)> job) {
    SoundThread::getInstance().ask(std::move(job));
}

}  // namespace

void Audio::playMusic(const std::string& path, bool loops) {
    stopMusic();
    gMusicPaused = false;
    if (!isThere(path)) return;
    static int sNumber = 0;
    // Set here and not on the thread, so the music counts as playing as soon as this call returns.
    // Numbers start at 1, since 0 means none.
    int number = gMusic = ++sNumber;
    ask([=](SoundThread& thread) { thread.playMusic(number, path, loops); });
}

void Audio::stopMusic() {
    // Queues nothing if no music is on. A piece that has ended by itself stays loaded until the
    // next one replaces it or the thread ends.
    if (gMusic.exchange(0)) ask([](SoundThread& thread) { thread.stopMusic(); });
}

void Audio::pauseMusic() {
    gMusicPaused = true;
    if (gMusic) ask([](SoundThread&) { Mix_PauseMusic(); });
}

void Audio::resumeMusic() {
    gMusicPaused = false;
    if (gMusic) ask([](SoundThread&) { Mix_ResumeMusic(); });
}

bool Audio::isMusicPlaying() {
    return gMusic && !gMusicPaused;
}

void Audio::playEffect(const std::string& path) {
    if (isThere(path)) ask([=](SoundThread& thread) { thread.playEffect(path); });
}

void Audio::pauseEffects() {
    // Reaches the channels in use at that moment. No flag is kept as for music, so an effect asked
    // for later is heard.
    ask([](SoundThread&) { Mix_Pause(-1); });
}

void Audio::resumeEffects() {
    ask([](SoundThread&) { Mix_Resume(-1); });
}

void Audio::setWitness(void (*heard)(const std::string& path)) {
    gWitness = heard;
}

}  // namespace engine
