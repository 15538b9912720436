/*
 * Animates a card in two stages: out to the board's reveal transform, and then into the slot named
 * in the parameters. Play awaits one after the other, and each captures its starting pose as it
 * begins, so the return sets out from where the reveal ended. If the reveal transform or the slot
 * is missing, the card keeps its position for that stage. The easings take the card's
 * DestroyToken, which ties them to its life.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Legacy;

/// <summary>Lifts a card to the reveal point and puts it back in its slot.</summary>
public sealed class StandardReveal : BaseMatchVfxAsset
{
    public EasingUtils.CurveParams revealMoveCurve = new();
    public EasingUtils.CurveParams revealRotCurve = new();

    /// <summary>The most by which the shown card is turned at random, in degrees.</summary>
    public float extraTilt;
    public EasingUtils.CurveParams returnCurve = new();

    public override async Task Play(Parameters parameters, int index = 0)
    {
        var card = parameters.Require<Transform>(VFXParameters.Transform, index);
        var board = parameters.Require<IBoardCardLocator>(VFXParameters.BoardCardLocator);
        // Only the check matters here: a play without a slot locator fails before the card has
        // moved.
        parameters.Require<ISlotLocator>(VFXParameters.SlotLocator);
        var speed = parameters.GetSpeed();

        await MoveToCamera(card, board.GetRevealTransform(), speed);
        await ReturnToSlot(card, parameters.GetSlot(parameters.GetParam<string>(VFXParameters.SlotId)), speed);
    }

    Task MoveToCamera(Transform card, Transform? reveal, float speed)
    {
        var (from, fromTurn) = (card.Position, card.Rotation);
        var to = reveal?.Position ?? from;
        // Multiplying on the right turns the card about the reveal pose's own Y axis. An extraTilt
        // of 5 picks an angle between -5 and 5 degrees.
        var toTurn =
            (reveal?.Rotation ?? Quaternion.Identity)
            * Quaternion.Euler(0, new FloatRange(-extraTilt, extraTilt).Pick(Random.Shared), 0);
        // Position and rotation have separate curves, so the stage lasts as long as the slower of
        // the two.
        return Wait.All(
            EasingUtils.Ease(
                revealMoveCurve.WithMultipliedSpeed(speed),
                t => card.Position = Vector3.Lerp(from, to, t),
                card.DestroyToken
            ),
            EasingUtils.Ease(
                revealRotCurve.WithMultipliedSpeed(speed),
                t => card.Rotation = Quaternion.Lerp(fromTurn, toTurn, t),
                card.DestroyToken
            )
        );
    }

    async Task ReturnToSlot(Transform card, CardSlotViewModel? slot, float speed)
    {
        // The rotation is local here, unlike in the reveal, so that the card ends in line with its
        // parent however that is turned.
        var (from, fromTurn) = (card.Position, card.LocalRotation);
        var to = slot?.GetCardTransform().Position ?? from;
        // The assignment after this puts the card exactly on its target, even if the curve's last
        // value isn't 1.
        await EasingUtils.Ease(returnCurve.WithMultipliedSpeed(speed), Place, card.DestroyToken);
        (card.Position, card.LocalRotation) = (to, Quaternion.Identity);

        void Place(float t) =>
            (card.Position, card.LocalRotation) = (
                Vector3.Lerp(from, to, t),
                Quaternion.Lerp(fromTurn, Quaternion.Identity, t)
            );
    }
}
