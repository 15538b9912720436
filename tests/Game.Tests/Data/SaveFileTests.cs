/*
 * Checks the local save file, and the settings that are kept in it, against real files on disk. A
 * test may first place a good, damaged or half-written file at SavePath, then calls Load, makes
 * changes through Save or Settings and advances the clock past the one-second wait. Saved then
 * shows what reached the disk. Changes are written only after a load, so a test that expects a
 * file has to load first.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Tests.Data;

public sealed class SaveFileTests : IDisposable
{
    readonly TestEngine engine = new(bindings =>
    {
        bindings.Instance(Stub.Of<IAudioService>());
        bindings.Install(new DataInstaller()).Install(new SettingsInstaller()).Instance(Stub.Of<IErrorService>());
    });

    static string SavePath => LocalGameDataService.LocalGameDataPath;
    /// <summary>
    /// Parses the file anew at each use, so an assertion sees its present content. It throws if the
    /// file is missing or is not valid JSON.
    /// </summary>
    static JObject Saved => JObject.Parse(File.ReadAllText(SavePath));

    LocalGameDataService Save => engine.Get<LocalGameDataService>();
    ISettingsService Settings => engine.Get<ISettingsService>();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void ChangesAreWrittenOnceASecondAfterTheLastForTheOwnerOnly()
    {
        Load();
        // The changes come at 0, 0.6, 1.2 and 1.8 seconds, and each restarts the one-second wait.
        // At 2.4 there is still no file; at 3.0, which is 1.2 after the last change, there is one,
        // and it holds all four counts.
        for (var i = 0; i < 4; i++)
        {
            Save.IncrementUaEventSends("x");
            engine.Advance(0.6);
        }
        Assert.False(File.Exists(SavePath));

        engine.Advance(0.6);

        Assert.Equal(4, (int)Saved["UaEventSends"]!["x"]!);
        Assert.Equal(0.7f, (float)Saved["MusicVolume"]!);
        // The indexer gives null only for a property that is absent, so an unset value must be
        // left out of the file and not written as a JSON null.
        Assert.Null(Saved["Cluster"]);
        // File modes exist only on Unix, and asking for one on Windows throws.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(SavePath));
    }

    [Fact]
    public void AChangeInTheLastMomentIsWrittenOnTheWayOut()
    {
        Load();
        Save.DeviceId = "mine";

        // The clock has not moved since the change, so the delayed write cannot have run and
        // disposal has to write the file itself.
        Save.Dispose();

        Assert.Equal("mine", (string?)Saved["DeviceId"]);
    }

    [Fact]
    public void AWriteThatIsCutShortLeavesTheEarlierSaveWhole()
    {
        engine.ExpectError("Unable to save");
        File.WriteAllText(SavePath, "{DeviceId: 'mine'}");
        File.WriteAllText($"{SavePath}.tmp", "{Devi");
        // A list that contains itself makes the serialiser fail on the loop, which imitates a
        // write that breaks off. The file at SavePath must survive this, because the load that
        // follows still has to find "mine" in it.
        var unwritable = new List<object>();
        unwritable.Add(unwritable);

        Assert.ThrowsAny<JsonException>(() =>
            engine.Run(engine.Get<IFileIo>().Save(unwritable, SavePath).FirstValue())
        );
        Load();
        engine.Run(Save.Save().FirstValue());

        Assert.Equal("mine", (string?)Saved["DeviceId"]);
        // The half-written temporary file from the start must not hinder the next good save, nor
        // be left behind by it.
        Assert.False(File.Exists($"{SavePath}.tmp"));
    }

    [Fact]
    public void AnUnreadableSaveIsKeptAsideAndTheNextLoadStartsAfresh()
    {
        engine.ExpectError("Unable to deserialize");
        engine.ExpectError("load failed");
        // The first name is already taken, so the damaged file has to be set aside as number 2
        // without overwriting the older one.
        File.WriteAllText($"{SavePath}.unreadable-1", "older");
        File.WriteAllText(SavePath, "{DeviceId: 'mi");

        Assert.ThrowsAny<JsonException>(Load);
        // The first load fails and moves the damaged file away. The second finds no file there,
        // starts with defaults, and these are written a second later without a device id.
        Load();
        engine.Advance(1.2);

        Assert.Equal("older", File.ReadAllText($"{SavePath}.unreadable-1"));
        Assert.Equal("{DeviceId: 'mi", File.ReadAllText($"{SavePath}.unreadable-2"));
        Assert.Null(Saved["DeviceId"]);
    }

    /// <summary>
    /// The cases are JSON that breaks off, a file of NUL characters, an empty file and, for null,
    /// no file at all.
    /// </summary>
    [Theory]
    [InlineData("{DeviceId: 'mi")]
    [InlineData("\0\0\0")]
    [InlineData("")]
    [InlineData(null)]
    public void ADamagedSaveIsReplacedByItsCopy(string? damage)
    {
        engine.ExpectError("Unable to deserialize");
        engine.ExpectError("load failed");
        File.WriteAllText(SavePath, "{DeviceId: 'mine'}");
        Load();
        // Loading the good file and waiting out the write gives the service its copy. Only then is
        // the main file damaged, so the second load has something to restore from and can repair
        // the file on disk.
        engine.Advance(1.2);
        File.Delete(SavePath);
        if (damage is not null)
            File.WriteAllText(SavePath, damage);

        Load();
        engine.Advance(1.2);

        Assert.Equal("mine", Save.DeviceId);
        Assert.Equal("mine", (string?)Saved["DeviceId"]);
    }

    [Fact]
    public void NothingIsWrittenBeforeTheLoad()
    {
        engine.ExpectError("Data has not been loaded yet");
        // Until the load has run, the service holds only defaults, and writing them would replace
        // an existing save. The change is therefore reported as an error and no file appears.
        Save.SetCluster("early");

        engine.Advance(1.2);

        Assert.False(File.Exists(SavePath));
    }

    [Fact]
    public void UnknownNamesAreToleratedAndATokenLeavesTheFile()
    {
        File.WriteAllText(
            SavePath,
            "{ResolutionMultiplier: 'Huge', ResolutionScales: {Tiny: 0.5}, NewCosmetics: {card_back: ['a'], hat: []}, AppleSignInUserToken: 'secret'}"
        );

        // A resolution name that is not known must not make the whole load fail: "Huge" ends up as
        // "Low", and the cosmetics beside it are kept. The token can still be read from the
        // service, but the next write leaves it out of the file.
        Load();
        engine.Advance(1.2);

        Assert.Equal(0.5f, engine.Application.Quality.ResolutionScale);
        Assert.Equal("secret", Save.AppleSignInUserToken);
        Assert.Null(Saved["AppleSignInUserToken"]);
        Assert.Equal(
            ("Low", "a"),
            ((string?)Saved["ResolutionMultiplier"], (string?)Saved["NewCosmetics"]!["card_back"]![0])
        );
    }

    [Fact]
    public void SettingsAndTheSaveFollowEachOtherAndDefaultsFillOnlyTheGaps()
    {
        File.WriteAllText(SavePath, "{MusicVolume: 0.5, HapticsEnabled: false}");
        Load();

        Settings.MusicEnabled.Value = false;
        Save.SetResolutionScales(new() { [ResolutionScale.ScaleMedium] = 0.75f });
        // Haptics were already set by the file, so the default of true must not replace false.
        // Quality, frame limit and resolution were not, so they take the values given here.
        Save.SetDefaultSettings(
            new()
            {
                Quality = 1,
                Haptics = true,
                FpsAutoLimit = 45,
                ResolutionScale = ResolutionScale.ScaleMedium,
            }
        );
        engine.Advance(1.2);

        // The 0.5 comes from the file and the final 0 from switching the music off.
        Assert.Equal(
            [1f, 0.5f, 0f],
            Stub.For(engine.Get<IAudioService>()).CallsTo("SetMusicVolume").Select(call => (float)call[0]!)
        );
        // The 0.75 is the scale registered above for the medium resolution, which the defaults
        // then select. The haptic intensity of 0 shows that the file's choice held.
        Assert.Equal(
            (45, 1, 0.75f, 0f),
            (
                engine.Platform.TargetFrameRate,
                engine.Application.Quality.Level,
                engine.Application.Quality.ResolutionScale,
                Haptics.Current.Intensity
            )
        );
        Assert.Equal(
            (false, 1, "Medium"),
            ((bool)Saved["MusicEnabled"]!, (int)Saved["QualityPreset"]!, (string?)Saved["ResolutionMultiplier"])
        );
    }

    /// <summary>
    /// The player asks for French each time. It is refused when only German is allowed, and also
    /// when the feature is disabled although French is on the list; both fall back to English.
    /// </summary>
    [Theory]
    [InlineData(true, "fr", "fr")]
    [InlineData(true, "de", "en")]
    [InlineData(false, "fr", "en")]
    public void OnlyALanguageThatTheServerAllowsIsSelected(bool enabled, string allowed, string selected)
    {
        // Gives the localiser a French table, so that a refusal can only come from the server's
        // configuration.
        Localiser.Current.Load(new StringTable("Strings", new("fr"), new Dictionary<string, string>()));
        Settings.Locale.Value = "fr";

        Settings.UpdateSettingsConfig(new(enabled, [allowed]));

        Assert.Equal(selected, Localiser.Current.SelectedLocale.Code);
    }

    [Fact]
    public void ASeenCollectionLevelNeverFalls()
    {
        Load();

        // Nothing is stored yet, so this call stores 7 and answers true. The later 5 is ignored,
        // as level 6 still counts as seen. For level 8 the flag no longer helps, since a level
        // already exists.
        Assert.True(Save.HasSeenCollectionLevel("me", 7, setIfNotExist: true));
        Save.SetCollectionLevelSeen("me", 5);

        Assert.True(Save.HasSeenCollectionLevel("me", 6));
        Assert.False(Save.HasSeenCollectionLevel("me", 8, setIfNotExist: true));
    }

    /// <summary>
    /// Runs the engine until the load has finished and rethrows its failure, which the tests of
    /// damaged files rely on.
    /// </summary>
    void Load() => engine.Run(Save.Load().FirstValue());
}
