/*
 * Builds a match scene on a test engine and compares the cards on screen with the game state. The
 * constructor makes the world, the installers and the scene; Show then takes the states in order.
 * Disagreements reads the model of the last Show, so it needs at least one call before it. It is
 * evaluated afresh each time it is enumerated, which lets a caller advance Engine and ask again.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using QuillmoorGames.Velk.Scenes.Effects;

namespace QuillmoorGames.Velk.Game.Tests.Match.Board;

/// <summary>The match's world on its own, shown one state after another as the match screen would.</summary>
sealed class BoardTable : IDisposable
{
    readonly int seat;
    GameState? lastState;

    /// <param name="seat">The team whose side is nearest.</param>
    /// <param name="withEffects">Without them, no effect is ever queued.</param>
    public BoardTable(int seat = 0, bool withEffects = true)
    {
        this.seat = seat;
        // World comes before the installer, which copies references out of it. The property
        // initialisers have already run, so Engine and Screen exist.
        World = MatchWorld.Build(Screen);
        var installer = new MatchInstaller
        {
            slotGrid = Screen.slotGrid!,
            boardCardLocator = Screen.boardCards!,
            playerHandCardLocator = Screen.playerHand!,
            lineEffectBuilderViewModel = World.LineEffects,
            worldCamera = World.Camera,
            environmentCentre = World.Centre,
            matchDialogueSystem = World.Dialogue,
        };
        var effects = withEffects ? MatchEffects.Stage() : new SceneObject("No effects", new Installer(BindNoEffects));
        var root = new SceneObject(
            "Table",
            installer,
            new Installer(bindings => bindings.Instance(FirstSight)),
            Screen
        ).WithChildren(World.Root, effects, CardTemplates.RenderTextures.Build());
        // Locations are refreshed before any state is shown, as Show hands GetLocations() to each
        // model.
        Engine.Run(Engine.Get<IGameLocationService>().RefreshLocations());
        Scene = Engine.Application.Scenes.Load(new SceneTemplate("Table", scene => scene.Add(root)));
    }

    public TestEngine Engine { get; } = Studio.OpenWithServices();
    public MatchScreenViewModel Screen { get; } = new();
    public MatchWorld World { get; }
    public Scene Scene { get; }

    /// <summary>What stands in for the effect service on a table without effects.</summary>
    public IMatchVfxService Effects { get; } = Stub.Of<IMatchVfxService>();
    public INeverBeforeSeenService FirstSight { get; } = Stub.Of<INeverBeforeSeenService>();
    public GameModel Game { get; private set; } = null!;

    /// <summary>
    /// Teams are numbered 0 and 1, so 1 - seat is the other one.
    /// </summary>
    public GameModel ModelOf(GameState state, GameState? before = null) =>
        new(state, before, seat, 1 - seat, "match", new(), new(), Engine.Get<ICardDataService>(), false, null);

    public void Show(GameState state)
    {
        Game = ModelOf(state, lastState);
        var model = new MatchScreenModel(Game, Engine.Get<IGameLocationService>().GetLocations(), new(), null, null);
        // The first state has nothing to move from, so its effects are preloaded and the model is
        // set directly. Later states go through a transition, with a model that was built against
        // lastState; hence lastState changes only at the end.
        if (lastState is null)
        {
            Engine.Run(Scene.Container.Resolve<IMatchVfxService>().PreloadVfx(state));
            Screen.Model = model;
        }
        else
            Engine.Run(Screen.TransitionToModel(model));

        lastState = state;
        Screen.matchLocationDescriptionViewModel?.SetActive(false);
    }

    /// <summary>Everything in which the cards on screen differ from the state.</summary>
    public IEnumerable<string> Disagreements() =>
        OnTheBoard()
            .Concat(InHand(Screen.playerHand!, Game.PlayerTeam))
            .Concat(InHand(Screen.opponentHand!, Game.OpponentTeam));

    public void Dispose() => Engine.Dispose();

    static IEnumerable<string> OnTheFace(string name, FullCardViewModel face, CharacterModel card, bool faceUp)
    {
        if (!face.IsActiveAndEnabled || face.Transform.WorldScale.X < 0.2f)
            yield return $"{name} is hidden";
        // Forward points down on a card that lies face up; 0.95 allows a tilt of about 18 degrees.
        if (Vector3.Dot(face.Transform.Forward, faceUp ? Vector3.Down : Vector3.Up) < 0.95f)
            yield return $"{name} is not face {(faceUp ? "up" : "down")}";
        // A face-down card need not show the right id or power.
        if (!faceUp)
            yield break;

        if (face.Model?.CardId != card.State.Id.GetPureCardId())
            yield return $"{name} shows {face.Model?.CardId}";
        // The var pattern also binds null, so a face without a power figure is reported too.
        if (face.GetCardBase()?.PowerStat?.GetCurrentNumber() is var power && power != card.State.Influence.Value)
            yield return $"{name} shows power {power} for {card.State.Influence.Value}";
    }

    static IEnumerable<string> InHand(HandCardsContainerViewModel hand, TeamModel team)
    {
        var views = hand
            .container.GetComponentsInChildren<HandCardViewModel>()
            .OrderBy(view => view.VisualsTransform.Position.X)
            .ToList();
        // The views are sorted by x, so a wrong order counts as much as a wrong card. A mismatch
        // ends the method, because the pairing by position below would then compare the wrong
        // cards.
        if (!views.Select(view => view.Model?.CardIndex ?? -1).SequenceEqual(team.State.Hand))
            return
            [
                $"team {team.TeamIndex} holds {string.Join(' ', team.State.Hand)} but shows {string.Join(' ', views.Select(view => view.Model?.CardIndex))}",
            ];

        // The player's cards must be face up, the opponent's only once revealed. Outside the
        // mulligan, a card must also stay within half a unit of the height of handStart.
        return views
            .Zip(team.Hand)
            .SelectMany(held =>
                OnTheFace(
                        $"held {held.Second.State.Id}",
                        held.First.FullCard!,
                        held.Second,
                        team.IsPlayer || held.Second.State.Revealed
                    )
                    .Concat(
                        held.First.Model!.InMulliganState
                        || MathF.Abs(held.First.VisualsTransform.Position.Y - hand.handStart.Position.Y) < 0.5f
                            ? []
                            : [$"held {held.Second.State.Id} is out of the fan"]
                    )
            );
    }

    /// <summary>
    /// Show resolves IMatchVfxService from the scene even on a table without effects, so the stub
    /// has to be bound.
    /// </summary>
    void BindNoEffects(Bindings bindings)
    {
        bindings.Instance(Effects);
        bindings.Single<ScenePlayableDirector>();
    }

    IEnumerable<string> OnTheBoard()
    {
        var expected = new BoardCardsModel(Game).ShownCards();
        var layer = Screen.boardCards!;
        // A view is left over if the layer does not count it as spawned or the state no longer
        // shows its card. The order matters: Uid is read only from spawned views, as KnownModel
        // may be null on others.
        foreach (
            var view in Scene
                .FindAll<BoardCardViewModel>()
                .Where(view => !layer.IsBoardCardSpawned(view) || !expected.ContainsKey(view.KnownModel!.Uid))
        )
            yield return $"{view.KnownModel?.CardId} is left over";

        foreach (var (uid, model) in expected.Where(card => card.Value.SlotID is not null))
        {
            var name = $"{model.CardId} on {model.SlotID}";
            // A missing card gives this one fault, since the remaining checks need a view.
            if (layer.GetBoardCard(uid) is not { } view)
            {
                yield return $"{name} is missing";
                continue;
            }

            var offset =
                view.FullCard!.Transform.Position - Screen.slotGrid!.GetSlot(model.SlotID)!.GetCardTransform().Position;
            // Height is ignored. A card alone in its slot may lie 0.3 off; one that shares or
            // contests the slot may lie up to 2.5 off.
            if (offset.XZ.Length() > (model.IsSharingSpace || model.IsInConflict ? 2.5f : 0.3f))
                yield return $"{name} is {offset} from its slot";
            // A waiting NextModel means that the view has not yet taken over the latest state.
            if (view.NextModel is not null || view.Model?.SlotID != model.SlotID)
                yield return $"{name} is on an old model";
            // An unset IsFaceUp counts as face down.
            foreach (
                var fault in OnTheFace(
                    name,
                    view.FullCard,
                    Game.Teams[model.TeamIndex].Cards[model.CardIndex],
                    model.IsFaceUp == true
                )
            )
                yield return fault;
        }
    }

    /// <summary>
    /// Lets a delegate do the binding, so the table can pass a lambda or a method instead of a
    /// class for each set of bindings.
    /// </summary>
    sealed class Installer(Action<Bindings> install) : Component, IInstaller
    {
        public void Install(Bindings bindings) => install(bindings);
    }
}
