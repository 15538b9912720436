using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Feeds the default audio device. Without a device it does nothing, and the game runs silently.</summary>
sealed unsafe class SdlAudio : IDisposable
{
    readonly SDL_AudioStream* stream;
    readonly float[] buffer = new float[512 * IAudioStream.Channels];
    GCHandle<SdlAudio> self;
    volatile IAudioStream? source;

    public SdlAudio()
    {
        QuietenAlsa();
        self = new GCHandle<SdlAudio>(this);
        var format = new SDL_AudioSpec
        {
            format = SDL_AUDIO_F32,
            channels = IAudioStream.Channels,
            freq = IAudioStream.SampleRate,
        };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK,
                &format,
                &OnHungry,
                GCHandle<SdlAudio>.ToIntPtr(self)
            );
        if (stream is not null)
            SDL_ResumeAudioStreamDevice(stream);
    }

    public IAudioStream? Source
    {
        get => source;
        set => source = value;
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        self.Dispose();
    }

    /// <summary>On a machine with no sound card, ALSA would print a screenful of complaints.</summary>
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
    static void OnHungry(nint handle, SDL_AudioStream* stream, int bytesWanted, int bytesInAll) =>
        EngineLog.Guard(
            (Audio: GCHandle<SdlAudio>.FromIntPtr(handle).Target, Bytes: bytesWanted),
            static call => call.Audio.Feed(call.Bytes)
        );

    void Feed(int bytesWanted)
    {
        var chunk = buffer.Length * sizeof(float);
        for (; bytesWanted > 0 && source is { } playing; bytesWanted -= chunk)
        {
            playing.Read(buffer);
            fixed (float* samples = buffer)
                SDL_PutAudioStreamData(stream, (nint)samples, chunk);
        }
    }
}
