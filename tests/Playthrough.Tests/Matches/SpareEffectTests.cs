/*
 * Tries effect components on one card of a running match, in a single test made of ordered steps.
 * The constructor starts the match, takes a turn and picks the card, and the steps share that
 * game, match and card. AboutTheCard supplies the parameters an effect is played with, and SetUp
 * hangs components on the match screen and runs their setup. The steps up to the position check
 * have to leave the card visible and near its place; the discard comes last because it switches
 * the card's visuals off.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Legacy;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Scripts;
using QuillmoorGames.Velk.Game.Match.VFX.Selectors;
using QuillmoorGames.Velk.Game.Match.VFX.Tracks;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>The building blocks that no effect of the game is made of, tried on the cards of a real match.</summary>
public sealed class SpareEffectTests : IDisposable
{
    readonly TestGame game = TestGame.AtHub();
    readonly MatchDriver match;
    readonly BoardCardViewModel card;

    public SpareEffectTests()
    {
        match = game.StartMatch("early_conflict");
        match.TakeTurn();
        // First throws when the board holds no card of the player's, so a turn that leaves none
        // there stops the test at once.
        card = match.Screen.boardCards!.GetCards().Values.First(view => view.Model!.IsPlayerCard);
    }

    /// <summary>
    /// The container of the scene that the match screen belongs to, looked up at each use.
    /// </summary>
    Container Services => match.Screen.SceneObject.Scene!.Container;

    /// <summary>
    /// xUnit calls this after the test, which ends the game that the field initialiser started.
    /// </summary>
    public void Dispose() => game.Dispose();

    [Fact]
    public void EachOfThemDoesItsWorkAndLeavesTheCardAsItWas()
    {
        // Taken before any effect runs, as the place the card has to be near again at the end.
        var rest = card.VisualsTransform.Position;

        CodedEffectsRunToTheirEnd();
        SelectorsChooseByTheCard();
        ATimelinePaintsTheCardAndChangesItsFigure();
        TheCardHasAPlayerForEachKindOfControlClip();
        SlotHandlersFollowTheSlotAndTheDrag();
        InterfaceFollowsTheScoresAnchor();
        AnOverrideReachesEveryLayerOfTheArt();

        game.Advance(1);
        Assert.True(card.VisualsTransform.SceneObject.ActiveInHierarchy);
        // Half a unit of drift is allowed, so the card has to come back but need not match to the
        // last digit.
        Assert.InRange(Vector3.Distance(rest, card.VisualsTransform.Position), 0, 0.5f);

        // Has to stay behind the checks above: it ends with the card's visuals inactive, which
        // would fail them.
        ADiscardThrowsThePictureAwayAndEndsItsPlayer();
    }

    /// <summary>
    /// Gives a template whose factory builds a new object with a new T, named after the component's
    /// type.
    /// </summary>
    static ITemplate<SceneObject> Holding<T>()
        where T : Component, new() => Template.From(() => new SceneObject(typeof(T).Name, new T()));

    void CodedEffectsRunToTheirEnd()
    {
        BaseMatchVfxAsset[] effects =
        [
            new StandardEffectActivated
            {
                lineEffectTypeToDefinitionMapping = BoardLines.Definitions,
                lineEffectTargetToMeshMapping = BoardLines.Targets,
            },
            new StandardReveal(),
            new StandardReturnToHand { vfxTemplateOnCard = Holding<ParticleSystem>() },
            new BasicRenderTexture { material = new(), template = Holding<MeshRenderer>() },
        ];
        foreach (var effect in effects)
        {
            // Each effect gets parameters of its own, so nothing one effect writes into them can
            // reach the next.
            var (parameters, began) = (AboutTheCard(), Time.Now);
            game.Run(effect.Play(parameters), seconds: 5);
            // An effect that returns at once would also complete, so it has to take more than 0.1
            // seconds of game time as proof that it did something. The type name tells which one
            // failed.
            Assert.True(Time.Now - began > 0.1f, effect.GetType().Name);
        }
    }

    void SelectorsChooseByTheCard()
    {
        // Each selector is offered one child, under the choice that fits this card: the player's
        // team, on screen, the active location, and the Avenge trigger that AboutTheCard puts into
        // the parameters.
        Assert.All(
            [
                ChoosesFor<TeamSelector>((selector, child) => selector.playerVfx = child),
                ChoosesFor<CardIsOffscreenSelector>((selector, child) => selector.onScreenVfx = child),
                ChoosesFor<LocationSelector>(
                    (selector, child) => selector.mappings = [new(CardLocation.Active, child)]
                ),
                ChoosesFor<TriggerVfxSelector>(
                    (selector, child) => selector.mappings = [new(CardTrigger.Avenge, child)]
                ),
            ],
            Assert.True
        );

        bool ChoosesFor<T>(Action<T, BaseMatchVfx> offer)
            where T : BaseVfxSelector, new()
        {
            // The child is offered while the template builds the object, so it is in place before
            // Setup makes the choice.
            var selector = new Template<T>(view =>
            {
                var child = new SceneObject("Choice").Add<VfxBlank>();
                offer(view, child);
                return new SceneObject("Selector").WithChildren(child);
            }).Instantiate(match.Screen);
            game.Run(selector.Setup(AboutTheCard(), 0));
            // With a single child on offer, any selection at all means that the selector
            // recognised the card.
            return selector.SelectedVfx is not null;
        }
    }

    void ATimelinePaintsTheCardAndChangesItsFigure()
    {
        var figure = card.FullCard!.GetCardBase()!.PowerStat!;
        // Read before the effect, since the clip changes the number by -1: a card that shows 3 has
        // to show 2 while it plays.
        var power = figure.GetCurrentNumber();
        var canvas = new MeshRenderer { SharedMaterial = new() };
        var effect = PaintingAndWeakening(canvas, figure.decreasePlayable).Instantiate(match.Screen);
        var (queue, parameters) = (Services.Resolve<IScenePlayableDirector>(), AboutTheCard());

        // Setup comes first, then the effect joins the director's queue, and PlayGraph runs what
        // has been queued.
        game.Run(effect.Setup(parameters, 0));
        effect.AddToDirector(queue);
        game.Run(effect.Play(parameters));
        var playing = queue.PlayGraph();
        // Stops at 0.3 seconds, inside the 0.6 seconds of the painting clip, when the texture has
        // to be on the canvas.
        game.Advance(0.3);
        Assert.IsType<RenderTexture>(canvas.SharedMaterial!.MainTexture);
        Assert.Equal(power - 1, figure.GetCurrentNumber());

        game.Run(playing);
        // Two more steps leave time for clearing up after the graph has ended, before the texture
        // is checked to be gone.
        game.Step(2);
        Assert.Null(canvas.SharedMaterial.MainTexture);
    }

    void TheCardHasAPlayerForEachKindOfControlClip()
    {
        List<string> played = [];
        var link = new VfxCard { takeType = VfxCard.TakeType.DoNotTake, syncToCardPosition = false };
        var whole = new CardControlPlayableAsset { TimelineAsset = Noting("whole") };
        // Three ways of playing a nested timeline on a card, each marked by its own word: a clip
        // bound directly, a clip on a card control track, and a clip on a track bound to a
        // VfxCard.
        var player = new TimelinePlayer([
            new Track { whole },
            new CardControlTrack { TimelineAsset = Noting("visuals") }.With(new ControlClip { Duration = 0.2 }),
            new VfxCardTrack { Binding = link }.With(new VfxCardTimelineClip { AssetToPlay = Noting("face") }),
        ]);
        // Only this clip is bound to the card by hand.
        player.Bind(whole, card);
        SetUp(AboutTheCard(), player, link);

        player.Play();
        // The nested timelines note their word at 0.1 seconds and end at 0.2, so 0.3 seconds
        // covers both.
        game.Advance(0.3);

        // Compares the whole list, so a timeline that is missing, played twice or out of order
        // fails.
        Assert.Equal(["whole", "visuals", "face"], played);

        Timeline Noting(string part) => [Cue.Call(0.1, () => played.Add(part)), Cue.End(0.2)];
    }

    void SlotHandlersFollowTheSlotAndTheDrag()
    {
        var held = match.Playable[0];
        // Picks up a card from the hand and holds it 40 above its place, because the slot
        // highlights looked for below come on during a drag.
        game.Hover(match.HandCard(held));
        game.Press();
        game.Glide(game.PointerPosition + new Vector2(0, 40));
        game.Step(5);
        var slot = match
            .Screen.GetComponentsInChildren<CardSlotViewModel>()
            .First(seat => seat.slotHighlight!.IsActiveAndEnabled);
        var (shaped, dressed, look) = (
            new MeshRenderer(),
            new SceneObject("Dressed").Add<MeshRenderer>(),
            new Material()
        );
        // Records true when the hover condition is met and false when it fails, in the order the
        // calls come.
        List<bool> hovered = [];
        // The parameters name this very slot as the one hovered over, so the drag control starts
        // with its condition met.
        var effect = SetUp(
            About(slot, hoveringOver: slot.Model!.SlotID),
            new VfxUseSlotMeshListMapping
            {
                slotDisplayIDToMeshListMapping = SlotShapes.Table,
                meshRenderer = shaped,
                meshType = VfxUseSlotMeshListMapping.MeshType.SlotCollision,
            },
            new VfxChangeMeshBasedOnSlot
            {
                slotDisplayIDToMeshProperties = new() { [slot.Model.DisplayID] = new() { Materials = [look] } },
                meshRenderer = dressed,
            },
            new VfxDisableNormalSlotHighlights(),
            new VfxDragControl
            {
                events =
                [
                    new(
                        new(IsHovering: true),
                        () => hovered.Add(true),
                        () => hovered.Add(false),
                        InvokeFailOnDispose: true
                    ),
                ],
            }
        );
        // The first renderer took the slot's collision mesh, the second its material, and the
        // slot's normal highlight is off although the drag goes on.
        Assert.Equal(
            (slot.collider!.Mesh, look, false),
            (shaped.Mesh, dressed.SharedMaterial, slot.slotHighlight!.IsActiveAndEnabled)
        );

        // Moving the hover elsewhere records the first false. Disposing records the second,
        // because InvokeFailOnDispose is set, which gives true, false, false.
        effect.UpdateParameters(About(slot, hoveringOver: "elsewhere"));
        effect.Dispose();
        Assert.Equal([true, false, false], hovered);
        // Checked before the card is let go, since the highlight is only expected back while the
        // drag lasts.
        Assert.True(slot.slotHighlight.IsActiveAndEnabled);
        game.Lift();

        static Parameters About(CardSlotViewModel slot, string hoveringOver) =>
            new()
            {
                [VFXParameters.Transform] = slot.Transform,
                [VFXParameters.HoveringState] = new HoveringState { SlotID = hoveringOver },
            };
    }

    void InterfaceFollowsTheScoresAnchor()
    {
        var follower = SceneObject.CreateRect("Follower");
        var canvas = SceneObject
            .CreateRect("Canvas")
            .WithChildren(follower)
            .Add(new Canvas { Mode = RenderMode.Camera, WorldCamera = Camera.Main });
        follower.Add(new ScorePositionHelper { isPlayer = true, canvas = canvas });
        match.Screen.WithChildren(canvas);

        game.Step(2);

        var anchor = match.Screen.slotGrid!.GetScoreTransform(isPlayer: true)!;
        // The anchor and the follower are compared as points on the screen, because the follower
        // sits on a canvas of its own and need not share the anchor's world position.
        Assert.InRange(Vector2.Distance(OnScreen(anchor), OnScreen(follower.Transform)), 0, 1);

        static Vector2 OnScreen(Transform place) => Camera.Main!.WorldToScreenPoint(place.Position).XY;
    }

    void AnOverrideReachesEveryLayerOfTheArt()
    {
        var face = card.FullCard!.GetComponentInChildren<CardBaseControllerViewModel>()!;
        var driver = face.SceneObject.Add(
            new UpgradeEffectShaderOverride { cardBaseParent = face, shaderParameter = "_Glow" }
        );

        // Set after the component has joined the card, so the value has to be carried to the
        // materials by the steps that follow.
        driver.floatValue = 2;
        game.Step(2);

        var layers = face.CardBase!.ImageLayerContainerViewModel!.ActiveImageLayers;
        // Distinct folds equal values into one, so a lone 2 means that all the active layers have
        // it and that there is at least one. A layer without a material would add a null and fail.
        Assert.Equal([2], layers.Select(layer => layer.GetMaterial()?.GetFloat("_Glow")).Distinct());
    }

    void ADiscardThrowsThePictureAwayAndEndsItsPlayer()
    {
        // Kept in a variable and returned by the template itself, so that the test can look at the
        // same particle system the effect uses.
        var scrap = new ParticleSystem { StartLifetime = 0.6f };
        var discard = new DiscardVfx
        {
            material = new(),
            template = Template.From(() => new SceneObject("Scrap", scrap)),
            lifetime = 0.2f,
        };
        var player = new SceneObject("Discard").Add(new VfxAsset { baseMatchVfxAsset = discard });
        match.Screen.WithChildren(player);

        var playing = player.Play(AboutTheCard());
        // At 0.4 seconds the effect's 0.2 are over but the particle still has some of its 0.6 to
        // live, so the picture has to remain and the player has to go on.
        game.Advance(0.4);
        Assert.Equal((1, false), (scrap.ParticleCount, playing.IsCompleted));
        Assert.IsType<RenderTexture>(scrap.SharedMaterial!.MainTexture);

        game.Run(playing, seconds: 3);
        // At the end the particles are destroyed, the player has switched itself off and the
        // card's visuals are hidden.
        Assert.Equal(
            (false, false, false),
            (scrap.Exists(), player.IsActiveAndEnabled, card.VisualsTransform.SceneObject.ActiveSelf)
        );
    }

    /// <summary>
    /// Puts the parts on one object with a channelling effect, hangs it on the match screen and
    /// runs the setup to its end. The effect is returned for callers that later update or dispose
    /// it.
    /// </summary>
    VfxChannelling SetUp(Parameters parameters, params Component[] parts)
    {
        var effect = new SceneObject("Effect", parts).Add<VfxChannelling>();
        match.Screen.WithChildren(effect);
        game.Run(effect.Setup(parameters, 0));
        return effect;
    }

    /// <summary>
    /// Builds a timeline that paints the card onto the given canvas for 0.6 seconds and lowers its
    /// number by 1, playing the fall animation if there is one. The canvas comes from the caller,
    /// who reads its material afterwards.
    /// </summary>
    static Template<VfxGameAction> PaintingAndWeakening(MeshRenderer canvas, Timeline? fall) =>
        new(_ =>
        {
            var (painter, mount) = (new RenderCardToTexture(), new SceneObject("Mount").Transform);
            // The mount serves both as the container and as the transform to adjust, and DoNotTake
            // leaves the card where it is.
            var link = new VfxCard
            {
                takeType = VfxCard.TakeType.DoNotTake,
                container = mount,
                adjustTransform = mount,
            };
            Timeline timeline =
            [
                new RenderTextureTrack { Binding = canvas }.With(
                    new RenderTexturePlayableAsset { Duration = 0.6, renderCardToTexture = painter }
                ),
                new VfxCardTrack { Binding = link }.With(new VfxCardStatChangeClip { number = -1, AssetToPlay = fall }),
            ];
            return new SceneObject("Painting", new TimelinePlayer(timeline)).WithChildren(
                new SceneObject("Canvas", canvas, painter),
                new SceneObject("Link", link).WithChildren(mount)
            );
        });

    /// <summary>The card acts on itself, and ends where it is.</summary>
    Parameters AboutTheCard()
    {
        var model = card.Model!;
        CharacterRef self = new(model.TeamIndex, model.CardIndex);
        var parameters = card.MakeInitialParameters(model);
        // The targets are the card's present position, rotation and scale, so an effect that moves
        // the card towards them brings it back to its place.
        parameters[VFXParameters.TargetPosition] = card.Transform.Position;
        parameters[VFXParameters.TargetRotation] = card.Transform.Rotation;
        parameters[VFXParameters.TargetLocalScale] = card.Transform.LocalScale;
        parameters[VFXParameters.CardTrigger] = CardTrigger.Avenge;
        parameters[VFXParameters.ActiveAbility] = new ActiveAbility
        {
            AbilitySource = new() { Type = "back_up" },
            StartPositions = [self],
            EndPositions = [self],
        };

        // A play that shows nothing still fills in the scene's services.
        game.Run(Services.Resolve<IMatchVfxService>().PlayVFX(VFXTriggerTypes.Invalid, "", parameters));
        return parameters;
    }
}
