namespace Games.Quillmoor.UIFramework;

/// <summary>Tweens the object's local position.</summary>
public sealed class TweenLocalPosition() : PropertyTween<Vector3>(Animate.LocalPosition, Maths.Lerp);

/// <summary>Tweens the object's local scale.</summary>
public sealed class TweenLocalScale() : PropertyTween<Vector3>(Animate.LocalScale, Maths.Lerp);
