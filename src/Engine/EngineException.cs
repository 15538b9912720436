namespace Games.Quillmoor.Engine;

/// <summary>Something was asked of the engine that an object cannot do as it stands.</summary>
public sealed class EngineException(string message) : InvalidOperationException(message);
