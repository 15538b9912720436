using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>The engines in which templates are built and pictured on their own.</summary>
static class Studio
{
    /// <summary>Only a camera for the canvases: enough for parts that need no services.</summary>
    public static TestEngine OpenWithServices()
    {
        var engine = Open();
        foreach (var bank in Sounds.Banks)
            SoundEngine.Current.Load(bank);
        return engine;
    }

    public static TestEngine Open()
    {
        var camera = new Camera { Background = Palette.Ground };
        var engine = new TestEngine(bindings =>
        {
            new CamerasInstaller().Install(bindings);
            bindings.Instance(camera).WithId(ICameraService.DefaultUICameraId);
        });
        engine.Add(new SceneObject("Camera", camera, new PhysicsRaycaster()));
        return engine;
    }
}
