/*
 * Fades glows in and out to match the kind of preview in the model, by easing shader inputs on
 * their renderers. Each model change takes a new token from the shared animations run and hands it
 * to Show for the matching glow and to Hide for others that are still active. Clearing the model
 * or destroying the view cancels that run.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Rendering;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The glow on a slot or card that previews an effect, drawn towards the slot that the effect comes from.</summary>
public sealed class PreVisViewModel : ViewModel<PreVisModel>
{
    const string Factor = "_Factor";
    const string SourcePosition = "_SourcePosition";

    public List<VfxEntry> vfxEntries = [];
    public EasingUtils.CurveParams curve = new();
    public float changeDelay;
    public float maxAmount = 0.75f;

    readonly LatestRun animations = new();

    [Inject]
    ISlotLocator slotLocator = null!;

    protected override void OnModelChanged(PreVisModel model)
    {
        var token = animations.Begin();
        foreach (var (type, glow) in vfxEntries)
        {
            // A null VfxType matches no entry, so every active glow fades out.
            if (type == model.VfxType)
                Show(glow, model.SourceSlotId, token).Forget();
            else if (glow.SceneObject.ActiveSelf)
                Hide(glow, type, token).Forget();
        }
    }

    protected override void OnModelCleared() => animations.Cancel();

    protected override void OnDestroyed() => animations.Cancel();

    async Task Show(MeshRenderer glow, string? sourceSlotId, CancellationToken token)
    {
        // Only a glow that was off starts from zero; one caught halfway through fading out keeps
        // its value and brightens from there.
        if (!glow.SceneObject.ActiveSelf)
            glow.Override(Factor, 0);
        glow.SetActive(true);

        if (slotLocator.GetSlot(sourceSlotId)?.GetCardTransform() is { } source)
        {
            var (from, to) = (
                glow.InputsWith(SourcePosition).GetVector(SourcePosition),
                new Vector4(source.Position, 0)
            );
            // Not awaited, so the source position moves while the delay and the fade run. The
            // clamp keeps it between both ends even if the curve overshoots.
            EasingUtils
                .Ease(curve, t => glow.Override(SourcePosition, Vector4.Lerp(from, to, Maths.Clamp01(t))), token)
                .Forget();
        }

        if (changeDelay > 0)
            await Wait.Seconds(changeDelay, token);
        await Fade(glow, maxAmount, token);
    }

    async Task Hide(MeshRenderer glow, PreVisVfxType type, CancellationToken token)
    {
        // A cancelled fade carries on to the check below instead of throwing. By then the glow may
        // be destroyed, or the model may be back at this type, in which case switching it off
        // would undo Show.
        await Fade(glow, 0, token).SuppressCancellation();
        if (glow.Exists() && Model?.VfxType != type)
            glow.SetActive(false);
    }

    Task Fade(MeshRenderer glow, float to, CancellationToken token)
    {
        // Starting from the current value avoids a jump: from 0.3 towards 0.75, a curve value of
        // 0.5 gives 0.525.
        var from = glow.InputsWith(Factor).GetFloat(Factor);
        return EasingUtils.Ease(curve, t => glow.Override(Factor, Maths.Lerp(from, to, t)), token);
    }

    /// <summary>The glow of one kind of preview.</summary>
    public sealed record VfxEntry(PreVisVfxType VfxType, MeshRenderer MeshRenderer);
}
