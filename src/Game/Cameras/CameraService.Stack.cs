/*
 * Keeps the overlay cameras stacked on the current base camera, sorted by priority, and moves them
 * when the base changes. Every addition, including those made during a move, goes through
 * AddOverlayCamera, which rewrites the base camera's own Stack and publishes it. Manual control is
 * a separate switch that turns the cameras off and later restores those that were on.
 */
using System.Runtime.CompilerServices;

namespace QuillmoorGames.Velk.Game.Cameras;

public sealed partial class CameraService
{
    /// <summary>
    /// After the first change this holds the base camera's live Stack list, not a copy.
    /// </summary>
    readonly BehaviorSubject<List<Camera>> cameraStackSubject = new([]);

    // Weak, or every camera would keep the whole of its scene in memory after it has gone.
    readonly ConditionalWeakTable<Camera, StrongBox<int>> cameraPriority = [];
    readonly ReactiveProperty<bool> manualControlSubject = new(false);
    /// <summary>
    /// The overlays that manual control switched off, kept so that only these are switched on
    /// again.
    /// </summary>
    readonly List<Camera> disabledOverlayCameras = [];

    public void ActivateBaseCamera(Camera camera) => MoveOverlaysTo(camera);

    public void DeactivateBaseCamera(Camera camera)
    {
        // A camera that has already been replaced as the base may be deactivated late without
        // disturbing its successor.
        if (camera == GetBaseCamera())
            MoveOverlaysTo(null);
    }

    public void AddOverlayCamera(Camera? camera, int? priority = null)
    {
        if (!camera.Exists())
        {
            EngineLog.Warning("Tried to add a camera that doesn't exist");
            return;
        }

        if (priority is { } given)
            cameraPriority.GetOrCreateValue(camera).Value = given;

        var stack = GetBaseCamera().OrNull()?.Stack ?? throw new InvalidOperationException("No base camera exists!");
        // Union keeps a camera that is added again from appearing twice, and a camera never given
        // a priority counts as 0. The sort is stable, so equals keep their order: adding C at 0 to
        // A at 0 and B at 5 gives A, C, B. ToList must run before the Clear below, since the query
        // reads the same list.
        var sorted = stack.Union([camera]).OrderBy(overlay => cameraPriority.GetOrCreateValue(overlay).Value).ToList();
        stack.Clear();
        stack.AddRange(sorted);
        cameraStackSubject.OnNext(stack);
    }

    public void RemoveOverlayCamera(Camera camera)
    {
        if (GetBaseCamera().OrNull()?.Stack is not { } stack)
            return;

        stack.Remove(camera);
        cameraStackSubject.OnNext(stack);
    }

    public IDisposable EnableManualCameraControl()
    {
        if (manualControlSubject.Value)
            throw new InvalidOperationException("Manual control has already been enabled elsewhere!");

        manualControlSubject.Value = true;
        // The action runs only once, so disposing an old handle again cannot end control that
        // someone else has taken since.
        return Disposable.Create(() => manualControlSubject.Value = false);
    }

    void MoveOverlaysTo(Camera? newBase)
    {
        // Copied before the base changes, because GetBaseCamera then answers with the new one. The
        // copy also matters when the base stays the same, as AddOverlayCamera rewrites the list
        // being walked.
        List<Camera> overlays = [.. GetBaseCamera().Stack];
        baseCamera.Value = newBase;
        if (defaultUICamera.Exists())
        {
            // The default camera draws only while no other base exists, and its raycaster follows
            // it.
            defaultUICamera.Enabled = !newBase.Exists();
            defaultUICamera.GetComponent<PhysicsRaycaster>()?.Enabled = defaultUICamera.Enabled;
        }

        // When the application ends, the scenes take the default camera down with all the others.
        if (!GetBaseCamera().Exists())
            return;

        foreach (var overlay in overlays)
            AddOverlayCamera(overlay);
    }

    void OnManualControlChanged(bool isManual)
    {
        if (isManual)
        {
            defaultUICamera.Enabled = false;
            baseCamera.Value.OrNull()?.Enabled = false;
            // Overlays that are already off are left out, so they stay off when manual control
            // ends.
            disabledOverlayCameras.AddRange(cameraStackSubject.Value.Where(camera => camera.Enabled));
        }
        else
        {
            // Only the current base is enabled, so the default camera stays off while another base
            // is registered.
            GetBaseCamera().Enabled = true;
        }

        foreach (var camera in disabledOverlayCameras)
            camera.Enabled = !isManual;
        if (!isManual)
            disabledOverlayCameras.Clear();
    }
}
