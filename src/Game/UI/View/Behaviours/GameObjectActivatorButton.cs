namespace Tamberlyn.Game;

/// <summary>Lets its button flip an object's own switch, whatever the state of its parents.</summary>
public sealed class GameObjectActivatorButton : Component
{
    public SceneObject _targetGameObject = null!;

    protected override void OnCreate() => Get<Button>()!.OnClick.AddListener(() => _targetGameObject.SetActive(!_targetGameObject.ActiveSelf));
}
