namespace Games.Quillmoor.Engine.Platform;

/// <summary>The machine that the game runs on. It outlives restarts of the application.</summary>
public interface IPlatform
{
    IDisplay Display { get; }

    /// <summary>The read-only folder of files shipped with the program.</summary>
    string ShippedPath { get; }

    /// <summary>The writable folder that holds one player's data.</summary>
    string DataPath { get; }

    /// <summary>The device's wall clock, and its time zone. Its timestamps go on while the device sleeps.</summary>
    TimeProvider Clock { get; }

    string Clipboard { get; set; }

    /// <summary>While set, typing arrives as <see cref="InputEventKind.Text"/> events.</summary>
    bool TextEntry { get; set; }

    /// <summary>The angular velocity in radians a second, or null without a gyroscope.</summary>
    Vector3? Gyroscope { get; }

    /// <summary>Takes the oldest pointer, key or text event.</summary>
    bool TryDequeueInput(out InputEvent input);

    /// <summary>Sets what the audio device plays. The source is read on the device's own thread.</summary>
    void SetAudioSource(IAudioStream? source);

    /// <summary>Hands a web or mail address to the system; false when it is refused.</summary>
    bool OpenUrl(string url);

    /// <summary>Asks the player for a file; null when none is chosen.</summary>
    Task<string?> PickFile(params string[] extensions);

    /// <summary>Asks the player where to save a file; null when no place is chosen.</summary>
    Task<string?> PickDestination(string suggestedName);
}

/// <summary>The area that the game draws in, in pixels from its lower left corner.</summary>
public interface IDisplay
{
    Vector2Int Size { get; }
    Rect SafeArea { get; }

    /// <summary>The parts of the screen that notches and camera holes cover.</summary>
    IReadOnlyList<Rect> Cutouts => [];
    float Dpi { get; }
    bool KeepAwake { get; set; }

    /// <summary>Frames a second; zero or less follows the display.</summary>
    int TargetFrameRate { get; set; }
}

/// <summary>An endless run of interleaved stereo samples.</summary>
public interface IAudioStream
{
    const int SampleRate = 48_000;
    const int Channels = 2;

    void Read(Span<float> samples);
}
