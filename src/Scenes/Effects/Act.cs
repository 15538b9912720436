using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Tracks;
using QuillmoorGames.Velk.Game.Match.VFX.Tweening;
using QuillmoorGames.Velk.Game.Playables.CameraShake;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>
/// An effect while it is being written: its objects and the timeline that shows them. Each step adds both at once.
/// Times are seconds from the start; lengths are in the units of a card, which is 4 wide.
/// </summary>
sealed partial class Act
{
    /// <summary>Effects wait in the queue on their first frame, so nothing may show before this.</summary>
    public const float Opening = 0.01f;

    const int UnderlayOrder = Strata.Abilities;
    const int CarriedOrder = Strata.Abilities + 1;
    const int OverlayOrder = Strata.Abilities + 3;

    public Act(string name) => Root = new(name, new TimelinePlayer(Timeline));

    public Timeline Timeline { get; } = [];
    public SceneObject Root { get; }

    /// <summary>A frame that lies flat on the table at one of the play's places, x to the right and y away.</summary>
    public Transform OnTable(TransformProperty place, int? index = null)
    {
        var anchor = Follow(
            new()
            {
                property = place,
                useRotation = false,
                useSpecificIndex = index is not null,
                index = index ?? 0,
            }
        );
        return Flat(anchor);
    }

    /// <summary>A frame that stays on a card's face wherever the card goes.</summary>
    public Transform OnCard(VfxCard card) => Node("Face", card.Transform).With(new OnCardFace(card));

    /// <summary>A frame that lies flat behind a carried card wherever the card goes.</summary>
    public Transform Behind(VfxCard card) =>
        Node("Behind", Node("Card's place").With(new OnCardFace(card))).InStratum(UnderlayOrder).With(new LiesFlat());

    /// <summary>A frame on the face of the card that the play is about, which is left where it is.</summary>
    public Transform OnCard() =>
        OnCard(
            Link(
                new() { cardProperty = CardProperty.EndCard, takeType = VfxCard.TakeType.DoNotTake },
                Node("Watched card")
            )
        );

    public Transform Node(string name, Transform? parent = null)
    {
        var node = new SceneObject(name).Transform;
        node.SetParent(parent ?? Root.Transform, keepWorldPose: false);
        return node;
    }

    public Transform Flat(Transform parent) => Node("Flat", parent).Scaled(Tabletop.CardScale).With(new LiesFlat());

    public void Play(params Channel[] channels) => Timeline.Add(channels);

    public void Sound(float at, SoundEvent sound, Transform place) => Timeline.Add(Cue.Sound(at, sound, place));

    /// <summary>Tells by its sound whose card the play is about.</summary>
    public void Sound(float at, SoundEvent player, SoundEvent opponent, Transform place)
    {
        var target = Node("Target").As(new TargetSide());
        Timeline.Add(new SignalMarker(_ => (target.IsPlayer ? player : opponent).Post(place)) { Time = at });
    }

    /// <summary>From here on the next effect in the queue may start.</summary>
    public void Unblock(float at) => Timeline.Add(new FinishBlockingMarker { Time = at });

    /// <summary>From here on the match may move on, while the last sparks fade.</summary>
    public void LetGo(float at)
    {
        Unblock(at);
        Timeline.Add(new ForgetMeMarker { Time = at });
    }

    public void UpdateModel(float at) => Timeline.Add(new UpdateModelMarker { Time = at });

    public void Loop(float from, float until)
    {
        Timeline.Add(new ChannellingDestinationMarker { Time = from });
        Timeline.Add(new ChannellingJumpMarker { Time = until });
    }

    /// <summary>One hard knock. Every frame of it has the whole board drawn again, so it does not linger.</summary>
    public void Shake(float at, float strength)
    {
        var source = Node("Shake").As(new ImpulseSource { Duration = 0.125f, Swings = 1.5f });
        Timeline.Add(
            new CameraShakeTrack { Binding = source }.With(
                new CameraShakeClip
                {
                    Start = at,
                    Duration = Opening,
                    velocity = new(0, strength, 0),
                }
            )
        );
    }

    /// <summary>Draws a part over the interface from a time on. Until then, whatever the player opens covers it.</summary>
    public void RaiseOverInterface(Transform part, float at)
    {
        var user = Node("Over the interface").With(new VFXOverlayUser());
        user.SceneObject.Layer = MatchEffects.OverlayLayer;
        Timeline.Add(Cue.Call(0, () => part.SceneObject.SetLayerRecursively(Root.Layer)));
        Timeline.Add(Cue.Call(at, () => part.SceneObject.SetLayerRecursively(MatchEffects.OverlayLayer)));
    }

    /// <summary>Fills the play's end slot, whatever its shape.</summary>
    public MeshRenderer SlotFloor(Colour colour)
    {
        var floor = Node(
                "Slot floor",
                Follow(
                    new()
                    {
                        property = TransformProperty.EndSlotTransform,
                        useRotation = false,
                        useScale = false,
                    }
                )
            )
            .InStratum(Strata.Highlights)
            .As(new MeshRenderer { SharedMaterial = BoardMaterials.Underlay(colour) });
        return floor.With(
            new VfxUseSlotMeshListMapping
            {
                slotDisplayIDToMeshListMapping = SlotShapes.Table,
                meshRenderer = floor,
                meshType = VfxUseSlotMeshListMapping.MeshType.SlotCollision,
            }
        );
    }

    /// <summary>Moves an object through a list of poses, each reached by a time.</summary>
    public void Route(Transform mover, Transform from, float at, params (Transform To, float By, Ease Ease)[] legs)
    {
        var track = new TweenWorldTransformTrack { Binding = mover };
        foreach (var (to, by, ease) in legs)
        {
            var clip = new TweenWorldTransformClip { Start = at, Duration = by - at };
            clip.Template.Position.Between(from, to, ease);
            clip.Template.Rotation.Between(from, to, ease);
            clip.Template.Scale.Between(from, to, ease);
            track.Add(clip);
            (from, at) = (to, by);
        }

        Timeline.Add(track);
    }

    /// <summary>Borrows one of the play's cards. Its container is free to be animated, and has y up from a card on the board.</summary>
    public VfxCard Carry(CardProperty which = CardProperty.EndCard, Transform? parent = null, int raisedBy = 0)
    {
        var holder = Node("Carried card", parent).InStratum(CarriedOrder + raisedBy);
        return Link(
            new()
            {
                cardProperty = which,
                initialTransform = Node("From"),
                targetTransform = Node("To"),
            },
            holder
        );
    }

    /// <summary>Shows the name that a card hides while it is on the board.</summary>
    public void ShowName(VfxCard card, float at, float until) =>
        Timeline.Add(
            new VfxCardTrack { Binding = card }.With(
                new VfxCardHideElementClip
                {
                    Start = at,
                    Duration = until - at,
                    elementVisibilities = [new(VfxCardHideElementClip.Element.Name, true)],
                }
            )
        );

    /// <summary>Gives a card back before the effect is over.</summary>
    public void PutDown(VfxCard card, float at)
    {
        var track = new Track { Binding = card };
        track.Add(new DisposeVfxMarker { Time = at });
        Timeline.Add(track);
    }

    VfxCard Link(VfxCard card, Transform holder)
    {
        card.adjustTransform = Node("Adjust", holder);
        card.container = Node("Container", card.adjustTransform);
        return holder.As(card);
    }

    Transform Follow(VfxCopyTransform copy)
    {
        copy.updateEveryFrame = true;
        return Node($"{copy.property}").With(copy);
    }

    sealed class TargetSide : IndexedPropertyTableHandler
    {
        public bool IsPlayer { get; private set; }

        protected override void Apply(IReferenceTable table) =>
            IsPlayer = table.GetCard(CardProperty.EndCard, index)?.GetBaseCardModel() is { IsPlayerCard: true };
    }
}
