/*
 * Draws the support lines on a slot's top and bottom edges, marks backups and plays the sounds of
 * lines being made or broken. ShowLines is the way in: it drops the old tutorial preview, lays the
 * grooves, turns the model's slot lists into links, and has ShowEdge match them by index to a
 * fixed set of renderers. Last, it subscribes to tutorial stages, whose preview may redraw the
 * same lines. SwitchLine drives each line's animator and consults Model, not the model passed to
 * ShowLines, for snapping and sound.
 */
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Match.Controls;

public sealed partial class BoardSlotViewModel
{
    const string Support = "Support";
    const string NoSupport = "NoSupport";
    const string GiveSupport = "GiveSupport";

    /// <summary>Each has an animator, and may have an emitter among its children.</summary>
    public MeshRenderer[] topLines = [];
    public MeshRenderer[] bottomLines = [];

    /// <summary>Mark the cards that will back up a conflict. They lie over those cards, which leave only gaps of the lines.</summary>
    public MeshRenderer[] playerBackups = [];
    public MeshRenderer[] opponentBackups = [];

    /// <summary>The unlit channels in which the lines run.</summary>
    public MeshRenderer[] grooves = [];
    public Material? playerSupportLineMaterial;
    public Material? playerBackupLineMaterial;
    public Material? opponentSupportLineMaterial;
    public Material? opponentBackupLineMaterial;
    public SoundEvent? onHoverCardSupportLineCreateAudio;
    public SoundEvent? onHoverCardSupportLineBreakAudio;
    public SoundEvent? onOtherLineCreateAudio;
    public SoundEvent? onOtherLineBreakAudio;

    readonly SerialDisposable tutorialPreview = new();

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// Infinite speed makes the animator jump to its end state. The second tick of the stream
    /// restores normal speed, without which later changes would jump too.
    /// </summary>
    static void Snap(Animator animator)
    {
        animator.Speed = float.PositiveInfinity;
        Streams.EveryFrame().Skip(1).Take(1).Subscribe(_ => animator.Speed = 1);
    }

    /// <summary>
    /// Marks are filled by index and the rest are emptied: with three marks and one contested slot,
    /// the second and third get a null mesh. A slot without a mesh also empties its mark, and slots
    /// beyond the last mark are not shown.
    /// </summary>
    static void ShowBackups(MeshRenderer[] marks, IReadOnlyDictionary<string, Mesh> meshes, IEnumerable<string> slots)
    {
        var contested = slots.ToArray();
        foreach (var (index, mark) in marks.Index())
            mark.Mesh = contested.ElementAtOrDefault(index) is { } slot ? meshes.GetValueOrDefault(slot) : null;
    }

    static void Shape(MeshRenderer line, Mesh mesh, Material? material)
    {
        line.SharedMaterial = material;
        // The material is set before this return because a line can change between support and
        // backup on the same mesh. Returning here keeps the emitter from restarting when the shape
        // is unchanged.
        if (line.Mesh == mesh)
            return;

        line.Mesh = mesh;
        // Inactive children are included because ShowEdge shapes a line before switching it on.
        if (line.GetComponentInChildren<ParticleSystem>(includeInactive: true) is not { } sparks)
            return;

        (sparks.Shape.Kind, sparks.Shape.Mesh) = (EmitterKind.Mesh, mesh);
        sparks.Clear();
        sparks.Play();
    }

    void ShowLines(BoardSlotModel model, SlotMeshList? meshes)
    {
        // Dropped before the null check, so the previous model's preview ends even when there are
        // no meshes to draw.
        tutorialPreview.Disposable = null;
        if (meshes is null)
            return;

        // Grooves take the top meshes first, then the bottom ones; Zip stops at the shorter
        // sequence, so surplus grooves keep their mesh.
        foreach (var (groove, mesh) in grooves.Zip(meshes.SupportTop.Values.Concat(meshes.SupportBottom.Values)))
            groove.Mesh = mesh;

        // The player's support runs up the board and the opponent's down it.
        ShowEdge(
            "top",
            topLines,
            meshes.SupportTop,
            [
                .. PlayerLinks(model.PlayerSupportingSlots, model.PlayerCanBackupSlots),
                .. OpponentLinks(model.OpponentSupportedSlots, model.OpponentCanBeBackedUpSlots),
            ]
        );
        ShowEdge(
            "bottom",
            bottomLines,
            meshes.SupportBottom,
            [
                .. PlayerLinks(model.PlayerSupportedSlots, model.PlayerCanBeBackedUpSlots),
                .. OpponentLinks(model.OpponentSupportingSlots, model.OpponentCanBackupSlots),
            ]
        );

        // A mark needs a slot that is in both lists; being able to back up a slot without
        // supporting it shows nothing.
        ShowBackups(
            playerBackups,
            meshes.SupportTop,
            model.PlayerSupportingSlots.Intersect(model.PlayerCanBackupSlots)
        );
        ShowBackups(
            opponentBackups,
            meshes.SupportBottom,
            model.OpponentSupportingSlots.Intersect(model.OpponentCanBackupSlots)
        );

        // Subscribed last so that a preview goes over the lines set above. If the stage is not
        // next, the callback leaves the lines alone.
        tutorialPreview.Disposable = ftueService.CompletedMatchStages.Subscribe(completed =>
        {
            if (model.FtueStagesModel?.IsNextStageWithExtraValue(completed, out var ignored) != true)
                return;

            // An extra value that is not a sequence of strings counts as leaving out no slots.
            PreviewEdge(topLines, meshes.SupportTop, ignored as IEnumerable<string> ?? []);
            PreviewEdge(bottomLines, meshes.SupportBottom, ignored as IEnumerable<string> ?? []);
        });
    }

    /// <summary>
    /// Backups only choose the material and add no links: slots a and b with backups b and c give a
    /// support line to a and a backup line to b.
    /// </summary>
    IEnumerable<Link> PlayerLinks(string[] slots, string[] backups) =>
        slots.Select(slot => new Link(
            slot,
            backups.Contains(slot) ? playerBackupLineMaterial : playerSupportLineMaterial
        ));

    IEnumerable<Link> OpponentLinks(string[] slots, string[] backups) =>
        slots.Select(slot => new Link(
            slot,
            backups.Contains(slot) ? opponentBackupLineMaterial : opponentSupportLineMaterial
        ));

    /// <summary>
    /// With three lines and two links, the third line is switched off through its animator. A link
    /// whose slot has no mesh deactivates its line outright, with no animation or sound.
    /// </summary>
    void ShowEdge(string edge, MeshRenderer[] lines, IReadOnlyDictionary<string, Mesh> meshes, Link[] links)
    {
        foreach (var (index, line) in lines.Index())
        {
            if (index >= links.Length)
                SwitchLine(line, on: false);
            else if (meshes.TryGetValue(links[index].Slot, out var mesh))
            {
                Shape(line, mesh, links[index].Material);
                SwitchLine(line, on: true);
            }
            else
            {
                GameLogger.Warning(
                    $"No mesh found for {edge} support line to slot {links[index].Slot} in slot {Model?.SlotID}"
                );
                line.SetActive(false);
            }
        }
    }

    /// <summary>
    /// Pairs lines with the edge's meshes by position, not with links from the model. Past the last
    /// mesh the default pair has a null mesh, so the line goes off, as does one whose slot is
    /// ignored.
    /// </summary>
    void PreviewEdge(MeshRenderer[] lines, IReadOnlyDictionary<string, Mesh> meshes, IEnumerable<string> ignored)
    {
        foreach (var (index, line) in lines.Index())
        {
            var (slot, mesh) = meshes.ElementAtOrDefault(index);
            if (mesh is not null)
                Shape(line, mesh, playerSupportLineMaterial);
            SwitchLine(line, on: mesh is not null && !ignored.Contains(slot));
        }
    }

    void SwitchLine(MeshRenderer line, bool on)
    {
        if (on)
            line.SetActive(true);
        // A line that is already inactive and is to be off stops here, so no break sound plays for
        // it.
        if (!line.SceneObject.ActiveSelf || line.GetComponent<Animator>() is not { } animator)
            return;

        if (Model?.SnapAnimations == true)
            Snap(animator);
        // Must be read before the flags are set below: a line already in the wanted state stays
        // silent, so refreshing the same model does not repeat the sound.
        if (!animator.GetBool(on ? Support : NoSupport))
            SoundOfLine(on)?.Post(line);
        animator.SetBool(Support, on);
        animator.SetBool(NoSupport, !on);
        animator.SetBool(GiveSupport, false);
    }

    SoundEvent? SoundOfLine(bool made) =>
        Model?.PlayerIsDraggingCard == true
            ? made
                ? onHoverCardSupportLineCreateAudio
                : onHoverCardSupportLineBreakAudio
            : made
                ? onOtherLineCreateAudio
                : onOtherLineBreakAudio;

    readonly record struct Link(string Slot, Material? Material);
}
