namespace Tamberlyn.Game;

/// <summary>Makes its button toggle the target's own active flag, regardless of the target's parents.</summary>
public sealed class GameObjectActivatorButton : Component
{
    public SceneObject _targetGameObject = null!;

    protected override void OnCreate() => Get<Button>()!.OnClick.AddListener(() => _targetGameObject.SetActive(!_targetGameObject.ActiveSelf));
}
