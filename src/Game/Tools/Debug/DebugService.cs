using Games.Quillmoor.Config;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Decides whether the developer features are on.</summary>
public interface IDebugService
{
    /// <summary>Silent until the configuration has said either way.</summary>
    IObservable<bool> IsDebugEnabledObservable { get; }

    bool IsDebugEnabled { get; }

    /// <summary>Whether a screen position lies in the corner where a held touch opens the cheat menu.</summary>
    bool TouchPositionIsValid(Vector2 position);
}

/// <summary>Follows the configuration's "debug" member. A document without it changes nothing.</summary>
public sealed class DebugService : IDebugService, IDisposable
{
    const float CornerShare = 0.2f;

    readonly ReactiveProperty<bool?> isDebugEnabled = new();
    readonly CompositeDisposable disposables = [];

    public IObservable<bool> IsDebugEnabledObservable =>
        isDebugEnabled.Where(value => value.HasValue).Select(value => value == true);

    public bool IsDebugEnabled => isDebugEnabled.Value == true;

    public bool TouchPositionIsValid(Vector2 position)
    {
        var corner = Screen.Size * CornerShare;
        return position.X >= 0
            && position.X < corner.X
            && position.Y >= Screen.Height - corner.Y
            && position.Y < Screen.Height;
    }

    public void Dispose() => disposables.Clear();

    [Inject]
    void Initialise(IConfigService configService) =>
        configService
            .GetConfig<Configuration>("/")
            .Subscribe(configuration => isDebugEnabled.Value = configuration.IsDebugEnabled ?? isDebugEnabled.Value)
            .AddTo(disposables);

    [JsonObject(MissingMemberHandling = MissingMemberHandling.Ignore)]
    readonly record struct Configuration([property: JsonProperty("debug")] bool? IsDebugEnabled);
}
