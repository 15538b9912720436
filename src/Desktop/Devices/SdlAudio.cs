using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Feeds the default audio device. While there is none, the game is silent.</summary>
/// <remarks>
/// SDL moves to another device by itself, but never returns to a sound server that was restarted. So its audio is started
/// anew once no device has played for a while. A thread of its own does this, as a server may take its time to answer.
/// </remarks>
sealed unsafe class SdlAudio : IDisposable
{
    /// <summary>In seconds. A device that works may take two to ask for the first time.</summary>
    const int LongestSilence = 4;

    /// <summary>In frames. By then SDL only waits for a server that has hung, and the player need not.</summary>
    const int LongestSetup = 60;

    readonly float[] buffer = new float[512 * IAudioStream.Channels];
    readonly ManualResetEvent disposed = new(false);
    readonly ConcurrentBag<SDL_AudioDeviceID> lostDevices = [];
    readonly Lock setup = new();
    readonly Thread keeper;
    GCHandle<SdlAudio> self;
    SDL_AudioStream* stream;
    volatile IAudioStream? source;
    bool wasAsked;
    int framesWithoutEvents;

    public SdlAudio()
    {
        QuietenAlsa();

        // Managed code is often late with less than this when the machine is busy.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048");
        self = new GCHandle<SdlAudio>(this);
        keeper = new Thread(KeepPlaying) { IsBackground = true, Name = "Audio" };
        keeper.Start();
    }

    public IAudioStream? Source
    {
        get => source;
        set => source = value;
    }

    public void Lose(SDL_AudioDeviceID device) => lostDevices.Add(device);

    /// <summary>Takes the next event, but none while the audio is set up, as SDL looks there for events, too.</summary>
    public bool TryPoll(SDL_Event* next)
    {
        var isSetUp = setup.TryEnter();
        framesWithoutEvents = isSetUp ? 0 : framesWithoutEvents + 1;
        if (!isSetUp && framesWithoutEvents < LongestSetup)
            return false;

        var isThere = SDL_PollEvent(next);
        if (isSetUp)
            setup.Exit();
        return isThere;
    }

    public void Dispose()
    {
        disposed.Set();
        if (keeper.Join(1000))
            self.Dispose();
    }

    void KeepPlaying()
    {
        while (!disposed.WaitOne(0))
        {
            lock (setup)
                SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            Open();

            for (var silence = 0; silence < LongestSilence && !disposed.WaitOne(1000); )
                silence = IsPlaying() ? 0 : silence + 1;

            SDL_DestroyAudioStream(stream);

            // SDL leaves calls for the main thread that use its devices, which are freed next. This one has its turn after them.
            // The wait is for a server that has hung, and tells late of what was lost. SDL has mended this in its commit 774728b6
            // of 30 June 2026, a day after the newest ppy.SDL3-CS: a package that has it needs neither the wait nor the call.
            if (!disposed.WaitOne(1000))
                SDL_RunOnMainThread(&DoNothing, 0, wait_complete: true);
            lock (setup)
                SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    /// <summary>SDL goes on asking for a lost device, and knows its name, until it has moved to another.</summary>
    bool IsPlaying() =>
        Interlocked.Exchange(ref wasAsked, false)
        && lostDevices.All(static device => SDL_GetAudioDeviceName(device) is null);

    void Open()
    {
        var format = new SDL_AudioSpec
        {
            format = SDL_AUDIO_F32,
            channels = IAudioStream.Channels,
            freq = IAudioStream.SampleRate,
        };
        stream = SDL_OpenAudioDeviceStream(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK,
            &format,
            &OnHungry,
            GCHandle<SdlAudio>.ToIntPtr(self)
        );
        if (stream is null)
            return;

        // While its server is away, another driver might take the sound card, and the server could not have it back.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>
    /// On a machine with no sound card, ALSA would print a screenful of complaints. It stays loaded from here on, or it would
    /// leave memory behind each time that SDL loads it.
    /// </summary>
    static void QuietenAlsa()
    {
        if (
            NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler)
        )
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&IgnoreComplaint);

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static void IgnoreComplaint() { }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void DoNothing(nint nothing) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnHungry(nint handle, SDL_AudioStream* stream, int bytesWanted, int bytesInAll) =>
        EngineLog.Guard(
            (Audio: GCHandle<SdlAudio>.FromIntPtr(handle).Target, Bytes: bytesWanted),
            static call => call.Audio.Feed(call.Bytes)
        );

    void Feed(int bytesWanted)
    {
        Volatile.Write(ref wasAsked, true);
        var chunk = buffer.Length * sizeof(float);
        for (; bytesWanted > 0 && source is { } playing; bytesWanted -= chunk)
        {
            playing.Read(buffer);
            fixed (float* samples = buffer)
                SDL_PutAudioStreamData(stream, (nint)samples, chunk);
        }
    }
}
