using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Scenes.Effects;

/// <summary>Keeps its object level with the table and upright on the screen, however its parent turns.</summary>
sealed class LiesFlat : Component
{
    protected override void OnEnabled() => Transform.Rotation = Tabletop.LyingFlat;

    protected override void OnLateUpdate() => Transform.Rotation = Tabletop.LyingFlat;
}

/// <summary>Keeps its object on the face of a linked card, in that face's units. Without a card it has no size.</summary>
sealed class OnCardFace(VfxCard card) : Component
{
    protected override void OnEnabled() => OnLateUpdate();

    protected override void OnLateUpdate()
    {
        if (card.FullCard is not { SceneObject.ActiveInHierarchy: true, Transform: var face })
        {
            Transform.LocalScale = Vector3.Zero;
            return;
        }

        Transform.SetPositionAndRotation(face.Position, face.Rotation);
        Transform.SetWorldScale(face.WorldScale);
    }
}
