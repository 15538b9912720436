using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Audio.Utils;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class SoundTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly IAudioService audio;

    public SoundTests() =>
        audio = engine
            .Application.Scenes.Load(new SceneTemplate("Audio", scene => scene.Add(Sounds.Emitter())))
            .Container.Resolve<IAudioService>();

    public void Dispose() => engine.Dispose();

    /// <summary>Plays on as a device would, and gives what it heard.</summary>
    float[] Listen(double seconds)
    {
        const int samplesPerFrame = IAudioStream.SampleRate * IAudioStream.Channels / 60;
        var samples = new float[(int)(seconds * 60) * samplesPerFrame];
        for (var at = 0; at < samples.Length; at += samplesPerFrame)
        {
            engine.Platform.AudioSource!.Read(samples.AsSpan(at, samplesPerFrame));
            engine.Step();
        }
        return samples;
    }

    float Peak(double seconds) => Listen(seconds).Max(Math.Abs);

    [Fact]
    public void IdsAreTheHashOfTheLowerCaseName() =>
        Assert.Equal((0x050C5D7Eu, 0x31F0B262u), (SoundId.Of("A"), SoundId.Of("FooBar")));

    [Fact]
    public void EveryEffectCanBeHeardAndIsQuiet()
    {
        foreach (var effect in Sounds.Banks[0].Where(sound => sound.Name.StartsWith("PLAY")))
        {
            effect.Post();
            Assert.True(Peak(0.6) is > 0.02f and < 0.55f, effect.Name);
            SoundEngine.Current.StopAll();
            Assert.Equal(0, Listen(0.1)[^1]);
        }
    }

    [Fact]
    public void CardsThatLandTogetherAreNoLouderThanOne()
    {
        Sounds.CardPlace.Post();
        var one = Peak(0.5);

        Sounds.CardPlace.Post();
        engine.Step(2);
        Sounds.CardPlace.Post();

        Assert.Equal(one, Peak(0.5), 0.001f);
    }

    [Fact]
    public void ANoteThatOverhangsItsLoopCrossesTheSeamWithoutAClick()
    {
        const float steepestSlope = 0.5f * MathF.Tau * 110 / IAudioStream.SampleRate;
        SoundEngine.Current.Play(
            new(new Tone(Wave.Sine, 110, 0.4f, 0.5f).Swell().At(0.31f)) { LoopLength = 0.5f, Fade = 0.05f }
        );

        var heard = Listen(1.2);

        Assert.InRange(
            heard.Zip(heard.Skip(1), (a, b) => Math.Abs(a - b)).Max(),
            steepestSlope / 2,
            steepestSlope * 1.1f
        );
    }

    [Fact]
    public void EverySoundAtOnceDoesNotClip()
    {
        foreach (var sound in Sounds.Banks.SelectMany(bank => bank))
            sound.Post();

        Assert.InRange(Peak(2), 0.8f, 0.901f);
    }

    [Fact]
    public void MusicFollowsItsSectionsAndStates()
    {
        audio.StartMusic(AudioSection.Home);
        Assert.InRange(Peak(3), 0.03f, 0.3f);

        STATES.MUSIC_FE.NONE.Set();
        Listen(1.5);
        Assert.Equal(0, Peak(0.5));

        audio.StartMusic(AudioSection.Matchmaking);
        Assert.True(Peak(2) > 0.03f);

        audio.StartMusic(AudioSection.Game);
        Assert.Equal(
            (false, true),
            (SoundEngine.Current.IsPlaying(Sounds.FrontendMusic), SoundEngine.Current.IsPlaying(Sounds.MatchMusic))
        );

        audio.StopMusic(AudioSection.Game);
        Listen(1.5);
        Assert.Equal(0, Peak(0.5));
    }

    [Theory]
    [InlineData(0, 1, 1, false, 1)]
    [InlineData(1, 0, 1, true, 0)]
    [InlineData(1, 1, 0, false, 0)]
    [InlineData(1, 0.5f, 0.5f, true, 0.25f)]
    public void EachVolumeActsOnItsOwnSounds(
        float music,
        float effects,
        float master,
        bool hearsMusic,
        float effectShare
    )
    {
        Sounds.CardPlace.Post();
        var full = Peak(0.5);
        audio.SetMusicVolume(music);
        audio.SetSfxVolume(effects);
        audio.SetMasterVolume(master);

        Sounds.CardPlace.Post();
        Assert.Equal(full * effectShare, Peak(0.5), 0.001f);

        audio.StartMusic(AudioSection.Game);
        Assert.Equal(hearsMusic, Peak(1) > 0);
    }

    [Fact]
    public void ASectionPostsOneStartAndOneEndHoweverOftenItIsAsked()
    {
        List<SoundEvent> posted = [];
        SoundEngine.Current.Posted.Subscribe(posted.Add);

        audio.StopAmbience(AudioSection.Home);
        audio.StartAmbience(AudioSection.Home);
        audio.StartAmbience(AudioSection.Home);
        audio.StartLocationId("");
        ((IDisposable)audio).Dispose();

        Assert.Equal([Sounds.Harbour, Sounds.StopHarbour], posted);
    }

    [Fact]
    public void ACancelledFadeOutLeavesTheSourcePlayingWhereItGotTo()
    {
        var source = new SoundSource(new(new Tone(Wave.Sine, 440, 1)) { LoopLength = 1 });
        engine.Add(new SceneObject("Source", source));
        var second = EasingUtils.CurveParams.FromDuration(1);
        engine.Run(source.FadeAudioIn(second));

        using var cancellation = new CancellationTokenSource();
        cancellation.CancelIn(TimeSpan.FromSeconds(0.5));
        engine.Run(source.FadeAudioOut(second, cancellation.Token));
        Assert.True(source.IsFadingInOrPlaying());
        Assert.Equal(0.5, source.Volume, 0.05);

        engine.Run(source.FadeAudioOut(second));
        Assert.False(source.IsPlaying);
    }
}
