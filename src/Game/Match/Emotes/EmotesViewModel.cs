/*
 * Shows one emote at a time, and builds the choices from which a player picks one. Setting a model
 * draws its emote as a button, whose press reaches the model's action; a transition plays the
 * emote instead, and it destroys itself at the end. Both ways go through Replace, which clears the
 * old emote first, and both keep shownAsButton in step, which tells whether the button on show
 * still fits the model.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Match.Emotes;

/// <summary>An emote, and what choosing it does.</summary>
public sealed class EmotesModel : IDisposable
{
    public Emote EmoteKey { get; set; }
    public Action? OnEmotePressed { get; set; }

    public void Dispose() => OnEmotePressed = null;
}

/// <summary>Shows an emote: as a button when it is set, played when it is transitioned to.</summary>
public sealed class EmotesViewModel : AnimatedViewModel<EmotesModel>
{
    public EmoteToEmoteDefinitionMapping? emotesMapping;
    public Transform? rootContainer;
    public Button? button;

    BaseEmote? currentEmote;
    Emote? shownAsButton;

    public static IReadOnlyDictionary<string, EmotesModel> StaticTestData =>
        new Dictionary<string, EmotesModel> { ["Example"] = new() { EmoteKey = Emote.Hello } };

    protected override void OnStart() => Forward(button, model => model.OnEmotePressed);

    // The choice of emotes is set anew with every state of the match.
    protected override void OnModelChanged(EmotesModel model)
    {
        // The same key leaves the button as it is, so that a new state doesn't tear down and
        // rebuild an unchanged choice.
        if (shownAsButton != model.EmoteKey)
            Replace(model.EmoteKey)?.Initialise();
        shownAsButton = model.EmoteKey;
    }

    protected override async Task Transition(EmotesModel newModel)
    {
        await MainThread.Switch();
        // Replace disposes the button, so its key has to go too; otherwise a later model with that
        // key would be taken as already drawn.
        shownAsButton = null;
        Replace(newModel.EmoteKey)?.PlayAndDestroy().Forget();
        StoreModel(newModel);
    }

    BaseEmote? Replace(Emote emote)
    {
        currentEmote?.Dispose();
        // Null without a mapping or an entry for the emote; the callers then show nothing, though
        // the old emote is gone.
        return currentEmote = emotesMapping
            ?.GetDataForId(emote)
            ?.Instantiate(rootContainer ?? Transform)
            .GetComponent<BaseEmote>();
    }
}

/// <summary>A choice of emotes.</summary>
public sealed class EmotesContainerModel : BaseContainerModel<EmotesModel>
{
    public EmotesContainerModel() { }

    public EmotesContainerModel(List<EmotesModel> models) => Models = models;

    public EmotesContainerModel(IEnumerable<Emote> emotes, Action<Emote> onPressed)
        : this([
            .. emotes.Select(emote => new EmotesModel { EmoteKey = emote, OnEmotePressed = () => onPressed(emote) }),
        ]) { }
}

/// <summary>Shows a choice of emotes.</summary>
public sealed class EmotesContainerViewModel
    : BaseContainerViewModel<EmotesViewModel, EmotesContainerModel, EmotesModel>
{
    public static IReadOnlyDictionary<string, EmotesContainerModel> StaticTestData =>
        new Dictionary<string, EmotesContainerModel>
        {
            ["Example"] = new([.. Enumerable.Repeat(EmotesViewModel.StaticTestData["Example"], 3)]),
        };

    public override IReadOnlyDictionary<string, EmotesContainerModel> TestData => StaticTestData;
}
