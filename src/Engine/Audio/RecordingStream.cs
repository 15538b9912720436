using NVorbis;

namespace Games.Quillmoor.Engine.Audio;

/// <summary>Plays a recording from its file, of which only a moment is ever in memory. The device's thread alone uses it.</summary>
sealed class RecordingStream(Sound sound, Recording recording)
{
    VorbisReader? reader;
    float[] decoded = [];
    float layerLevel;

    public bool HasEnded { get; private set; }

    /// <summary>Fills the block with what comes next, and with silence after the end.</summary>
    public void Read(Span<float> stereo, bool hasLayer)
    {
        stereo.Clear();
        try
        {
            while (stereo.Length > 0 && !HasEnded)
                stereo = stereo[ReadOn(stereo, hasLayer)..];
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException)
        {
            EngineLog.Exception(error);
            HasEnded = true;
        }
    }

    public void Close()
    {
        if (sound.Resumes && reader is not null)
            recording.Leave(reader);
        else
            reader?.Dispose();
    }

    int ReadOn(Span<float> stereo, bool hasLayer)
    {
        reader ??= recording.Resume();
        var (channels, frames) = (reader.Channels, stereo.Length / IAudioStream.Channels);
        if (decoded.Length < frames * channels)
            decoded = new float[frames * channels];

        var read = reader.ReadSamples(decoded.AsSpan(0, frames * channels)) / channels;
        if (read == 0)
        {
            HasEnded = !sound.Repeats || reader.SamplePosition == 0;
            reader.SeekTo(0);
        }
        Mix(decoded.AsSpan(0, read * channels), channels, stereo, hasLayer ? 1 : 0);
        return read * IAudioStream.Channels;
    }

    // Left, and right. Between them, a third channel is the layer, which comes faster than it goes.
    void Mix(ReadOnlySpan<float> frames, int channels, Span<float> stereo, float wantedLayer)
    {
        var fade = (wantedLayer > 0 ? 4 : 1) / (Math.Max(sound.Fade, Voice.ShortestFade) * IAudioStream.SampleRate);
        for (var i = 0; frames.Length > 0; i += IAudioStream.Channels, frames = frames[channels..])
        {
            var both = new Vector2(frames[0], frames[channels - 1]);
            if (channels > IAudioStream.Channels)
            {
                layerLevel = Maths.MoveTowards(layerLevel, wantedLayer, fade);
                both += new Vector2(frames[1] * layerLevel);
            }
            (stereo[i], stereo[i + 1]) = (both.X, both.Y);
        }
    }
}
