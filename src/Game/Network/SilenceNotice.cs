using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Says on every screen that the server has fallen silent, until it answers again.</summary>
public sealed class SilenceNotice : Component
{
    /// <summary>A line that is only slow, or back at once, is not worth a word.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    public RectTransform? notice;

    /// <summary>How far down it hangs in a match, so as not to hide the score.</summary>
    public float dropInMatch;

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    INavigationService navigationService = null!;

    // Until there is a connection, the start screen says what is wrong.
    [Inject]
    void Initialise()
    {
        navigationService.OnLocationChanged += Place;
        Disposable.Create(() => navigationService.OnLocationChanged -= Place).AddTo(this);
        connection
            .Alive.ObserveOnMainThread()
            .SkipWhile(alive => !alive)
            .DistinctUntilChanged()
            .Select(alive => alive ? Observable.Return(false) : Streams.Timer(Patience).Select(_ => true))
            .Switch()
            .Subscribe(silent => notice?.SceneObject.SetActive(silent))
            .AddTo(this);
    }

    void Place(Uri url, Parameters? parameters) =>
        notice?.AnchoredPosition = new(0, url.AbsolutePath == Routes.Match ? -dropInMatch : 0);
}
