/*
 * Renders the game's sound without a device and measures what would be heard. Listen pulls samples
 * out of the platform's audio source frame by frame and steps the engine after each, and Peak,
 * Crossings and Power turn them into numbers. Tests post sounds from the banks, play ones made on
 * the spot through SoundEngine.Current, or go through the audio service of a loaded scene.
 * Listening moves time on, so the order and length of these calls matter. An echo outlasts its
 * sound, and PostAlike lets it die away before sounds are compared.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Audio.Utils;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class SoundTests : IDisposable
{
    /// <summary>After which no echo is left.</summary>
    const double RoomSeconds = 2.5;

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
        // Whole frames only: 0.5 seconds are 30 frames, and less than a sixtieth gives an empty
        // array, on which Peak would throw.
        var samples = new float[(int)(seconds * 60) * samplesPerFrame];
        for (var at = 0; at < samples.Length; at += samplesPerFrame)
        {
            engine.Platform.AudioSource!.Read(samples.AsSpan(at, samplesPerFrame));
            engine.Step();
        }
        return samples;
    }

    float Peak(double seconds) => Listen(seconds).Max(Math.Abs);

    /// <summary>How often the left side changes its sign, which is twice the frequency of a pure note in a second.</summary>
    int Crossings(double seconds)
    {
        // Samples alternate between left and right, so the even ones are the left side. A zero
        // counts as positive.
        var left = Listen(seconds).Where((_, index) => index % 2 == 0).ToArray();
        return left.Zip(left.Skip(1), (a, b) => a < 0 != b < 0).Count(crosses => crosses);
    }

    static double Power(float[] heard, int side) =>
        heard.Where((_, index) => index % 2 == side).Sum(value => (double)value * value);

    /// <summary>Posts a sound in a silent room, as it was posted the last time that this was done.</summary>
    void PostAlike(SoundEvent sound)
    {
        // The room empties first and the seed is set last, so nothing still sounding can draw from
        // the new sequence before this sound does.
        Listen(RoomSeconds);
        SoundEngine.Current.Chance = new Random(1);
        sound.Post();
    }

    [Fact]
    public void IdsAreTheHashOfTheLowerCaseName() =>
        Assert.Equal((0x050C5D7Eu, 0x31F0B262u), (SoundId.Of("A"), SoundId.Of("FooBar")));

    [Fact]
    public void NoEventIsSilentButThoseOfWhatTheGameLacks()
    {
        string[] lacking = ["HORDE", "PLANE", "TUBE", "GHOST"];
        // The events are read from the fields by reflection, so one added without a sound fails
        // here, unless its name contains a lacking word.
        var silent = typeof(EVENTS)
            .GetFields()
            .Select(field => (SoundEvent)field.GetValue(null)!)
            .Where(sound => !SoundEngine.Current.Knows(sound) && !lacking.Any(sound.Name.Contains));

        Assert.Empty(silent);
    }

    [Fact]
    public void EveryEffectCanBeHeardAndIsQuiet()
    {
        STATES.MUSIC_FE.SEARCH.Set();
        foreach (var effect in Sounds.Banks[0].Where(sound => sound.Name.StartsWith("PLAY")))
        {
            effect.Post();
            Assert.True(Peak(0.6) is > 0.02f and < 0.84f, effect.Name);
            // The last sample must be exactly 0 once the echo is over, or the next effect would be
            // measured on top of this one.
            SoundEngine.Current.StopAll();
            Assert.Equal(0, Listen(RoomSeconds)[^1]);
        }
    }

    [Fact]
    public void CardsThatLandTogetherAreNoLouderThanOne()
    {
        PostAlike(Sounds.CardPlace);
        var one = Peak(0.5);

        PostAlike(Sounds.CardPlace);
        engine.Step(2);
        Sounds.CardPlace.Post();

        Assert.Equal(one, Peak(0.5), 0.001f);
    }

    [Fact]
    public void ANoteThatOverhangsItsLoopCrossesTheSeamWithoutAClick()
    {
        // A sine is steepest where it passes zero, and moves there by amplitude times Tau times
        // frequency over the sample rate with each sample. A clearly larger jump is a click, and
        // less than half of it would mean that the note was not heard.
        const float steepestSlope = 0.5f * MathF.Tau * 110 / IAudioStream.SampleRate;
        // The note runs from 0.31 to 0.71 in a loop of 0.5, so its last 0.21 seconds sound at the
        // start of the next round. Listening for 1.2 seconds takes in the seams at 0.5 and 1.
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
    public void NoTwoCardsSoundQuiteAlike()
    {
        PostAlike(Sounds.CardPlace);
        var first = Listen(0.5);
        Sounds.CardPlace.Post();
        Assert.NotEqual(first, Listen(0.5));

        PostAlike(Sounds.CardPlace);
        Assert.Equal(first, Listen(0.5));
    }

    [Fact]
    public void TheRoomAnswersAnEffectFromAllSides()
    {
        var click = new Sound(new Tone(Wave.Pluck, 660, 0.05f)) { Bus = new(new("TEST_VOLUME")) { Room = 0.2f } };
        SoundEngine.Current.Play(click);
        // Lets the click of 0.05 seconds pass, so that only the room's answer is left to measure.
        Listen(0.1);

        var echo = Listen(0.5);
        // Neither side may have much more than three times the power of the other. Silence would
        // give 0 / 0, which fails the range as well.
        Assert.InRange(Power(echo, 0) / Power(echo, 1), 0.3, 3);
        Listen(RoomSeconds);
        Assert.Equal(0, Peak(0.1));
    }

    [Fact]
    public void ASoundTakesOneOfItsSteps()
    {
        SoundEngine.Current.Play(new(new Tone(Wave.Sine, 110, 2) { Decay = 0 }) { Steps = [12] });

        // Twelve steps are an octave, so 110 becomes 220 Hz, which changes its sign about 220
        // times in half a second.
        Assert.InRange(Crossings(0.5), 215, 225);
    }

    [Fact]
    public void ACountClimbsAndGrowsAndTheNextBeginsBelow()
    {
        var tick = new Sound(new Tone(Wave.Sine, 100, 0.2f) { Decay = 0 })
        {
            Steps = [0, 12],
            Climbs = true,
            Growth = 12,
            Gain = 0.1f,
        };
        SoundEngine.Current.Play(tick);
        var first = Listen(0.15);
        SoundEngine.Current.Play(tick);
        // The second tick is about four times as loud, as 12 decibels are, and an octave up: 200
        // Hz change sign some 20 times in 0.05 seconds. The third, below, is back at 100 Hz with
        // about 10.
        Assert.InRange(Listen(0.05).Max() / first.Max(), 3.5, 5);
        Assert.InRange(Crossings(0.05), 18, 21);

        Listen(0.1);
        SoundEngine.Current.Play(tick);
        Assert.InRange(Crossings(0.05), 8, 11);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(540, 1)]
    public void ASoundIsHeardFromWhereItHappens(float x, int louder)
    {
        var place = SceneObject.CreateRect("Place");
        engine.Add(SceneObject.CreateRect("Canvas", new Canvas()).WithChildren(place));
        place.Transform.Position = new(x, 480, 0);
        Sounds.CardPlace.Post(place);

        var heard = Listen(0.5);

        Assert.True(Power(heard, louder) > 3 * Power(heard, 1 - louder));
    }

    [Fact]
    public void ARecordingRepeatsWithoutAPauseAndEndsOtherwise()
    {
        var water = new Recording("notes/sea");
        var once = SoundEngine.Current.Play(new Sound(water));
        Listen(water.Length + 0.1);
        Assert.False(once.IsLive);

        var music = new Recording("reward");
        SoundEngine.Current.Play(new Sound(music) { Repeats = true });
        Listen(music.Length - 0.1);
        var heard = Listen(0.2);
        // The listening straddles the end of the recording. A chunk is 96 samples to a side, and
        // one that stays below 0.002 is a gap. Skipping two compares a sample with the next on its
        // own side, where a jump above 0.03 is a click.
        Assert.True(heard.Chunk(192).All(moment => moment.Max(Math.Abs) > 0.002f));
        Assert.InRange(heard.Zip(heard.Skip(2), (a, b) => Math.Abs(a - b)).Max(), 0, 0.03f);
    }

    [Fact]
    public void TheSecondLayerIsHeardWhileAConflictIsFoughtOrTimeIsShort()
    {
        var calm = Opening();
        audio.StartMusic(AudioSection.ConflictActive);
        var tense = Opening();
        Assert.NotEqual(calm, tense);

        // Either section alone must keep the layer on, so this one starts before the other stops.
        // Only when both have stopped does the calm opening come back.
        audio.StartMusic(AudioSection.TimeRunningOut);
        audio.StopMusic(AudioSection.ConflictActive);
        Assert.Equal(tense, Opening());

        audio.StopMusic(AudioSection.TimeRunningOut);
        Assert.Equal(calm, Opening());

        // The match's own piece goes on where it was left.
        float[] Opening()
        {
            var piece = Sounds.Banks.SelectMany(bank => bank.Sounds).Single(sound => sound.Stream?.Name == "match");
            var music = SoundEngine.Current.Play(new Sound(new Recording("match")) { LayerWhile = piece.LayerWhile });
            var heard = Listen(2);
            music.Stop();
            Listen(0.5);
            return heard;
        }
    }

    [Fact]
    public void TheMusicStepsBackForALargeMoment()
    {
        var bus = new SoundBus(new("TEST_VOLUME")) { StepsBack = true };
        SoundEngine.Current.Play(
            new(new Tone(Wave.Sine, 440, 1, Gain: 0.5f) { Decay = 0 }) { Bus = bus, LoopLength = 1 }
        );
        var before = Peak(1);

        // With a gain of 0 it adds nothing itself, so the peak shows the music alone, pushed down
        // to half by Hush. Its two seconds are over before the last measurement.
        SoundEngine.Current.Play(new(new Tone(Wave.Sine, 440, 2, Gain: 0)) { Hush = 0.5f });
        Listen(1);
        Assert.Equal(before / 2, Peak(0.5), 0.01f);

        Listen(2);
        Assert.Equal(before, Peak(0.5), 0.01f);

        // It returns as the moment dies away, and does not wait for the last of it.
        SoundEngine.Current.Play(
            new(new Tone(Wave.Sine, 440, 1, Gain: 0.01f) { Decay = 0 }, new Tone(Wave.Sine, 440, 9, Gain: 0.001f))
            {
                Hush = 0.5f,
            }
        );
        Listen(0.5);
        Assert.Equal(before / 2, Peak(0.5), 0.02f);
        // The tone of 0.01 ends here and just the one of 0.001 goes on. The tolerance of 0.02
        // takes in the 0.011 that the two can add.
        Listen(2);
        Assert.Equal(before, Peak(0.5), 0.02f);
    }

    [Fact]
    public void WhileTheDeviceIsAwayASoundEndsAllTheSameAndTheMusicIsHeardAgainAfterwards()
    {
        var music = SoundEngine.Current.Play(new Sound(new Recording("match")) { Repeats = true });
        var knock = SoundEngine.Current.Play(new Sound(new Tone(Wave.Sine, 440, 2)));
        Listen(1);
        Assert.True(knock.IsLive);

        // Time passes with no samples read. The knock had one of its two seconds left, so it must
        // be over, while the repeating music lives on.
        engine.Advance(2);
        Assert.False(knock.IsLive);
        Assert.True(music.IsLive);
        Assert.True(Peak(1) > 0.01f);
    }

    [Fact]
    public void AMissingRecordingSilencesNothingElse()
    {
        engine.ExpectError("nowhere.ogg");
        SoundEngine.Current.Play(new Sound(new Recording("nowhere")));
        Sounds.CardPlace.Post();

        Assert.True(Peak(0.5) > 0.1f);
    }

    [Fact]
    public void EverySoundAtOnceDoesNotClip()
    {
        foreach (var sound in Sounds.Banks.SelectMany(bank => bank))
            sound.Post();

        // The lower bound makes sure that the sounds together do press against the limit of about
        // 0.85.
        Assert.InRange(Peak(2), 0.8f, 0.851f);
    }

    [Fact]
    public void MusicFollowsItsSectionsAndStates()
    {
        audio.StartMusic(AudioSection.Home);
        Assert.InRange(Peak(3), 0.03f, 0.5f);

        STATES.MUSIC_FE.NONE.Set();
        Listen(1.5);
        Assert.Equal(0, Peak(0.5));

        // Starting a section must bring the music back, although the test leaves the state at
        // NONE.
        audio.StartMusic(AudioSection.Matchmaking);
        Assert.True(Peak(2) > 0.03f);

        audio.StartMusic(AudioSection.Game);
        Assert.Equal(
            (false, true),
            (SoundEngine.Current.IsPlaying(Sounds.FrontendMusic), SoundEngine.Current.IsPlaying(Sounds.MatchMusic))
        );

        // A lesson has a card read.
        var before = Peak(4);
        STATES.MUSIC_GAME.NONE.Set();
        Listen(1.5);
        Assert.InRange(Peak(4), before / 10, before * 0.7f);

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
        // The peak at the volumes the service starts with is the measure for the second card. Its
        // share is effects times master, as 0.5 times 0.5 gives 0.25.
        PostAlike(Sounds.CardPlace);
        var full = Peak(0.5);
        audio.SetMusicVolume(music);
        audio.SetSfxVolume(effects);
        audio.SetMasterVolume(master);

        PostAlike(Sounds.CardPlace);
        Assert.Equal(full * effectShare, Peak(0.5), 0.001f);

        // The card's echo must be gone, since any sound at all is taken for music below.
        Listen(RoomSeconds);
        audio.StartMusic(AudioSection.Game);
        Assert.Equal(hearsMusic, Peak(1) > 0);
    }

    [Fact]
    public void ASectionPostsOneStartAndOneEndHoweverOftenItIsAsked()
    {
        List<SoundEvent> posted = [];
        SoundEngine.Current.Posted.Subscribe(posted.Add);

        // Nothing has begun yet, so this posts nothing, and neither does the repeated start. The
        // one stop comes from Dispose, which ends the ambience that is still running.
        audio.StopAmbience(AudioSection.Home);
        audio.StartAmbience(AudioSection.Home);
        audio.StartAmbience(AudioSection.Home);
        audio.StartLocationId("");
        ((IDisposable)audio).Dispose();

        Assert.Equal([EVENTS.PLAY_MENU_AMBIENCE, EVENTS.STOP_MENU_AMBIENCE], posted);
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
        // The cancellation comes halfway through a fade of one second, so the volume rests at
        // about 0.5, and the run ends without an exception. The fade below gets to its end, and
        // that stops the source.
        engine.Run(source.FadeAudioOut(second, cancellation.Token));
        Assert.True(source.IsFadingInOrPlaying());
        Assert.Equal(0.5, source.Volume, 0.05);

        engine.Run(source.FadeAudioOut(second));
        Assert.False(source.IsPlaying);
    }
}
