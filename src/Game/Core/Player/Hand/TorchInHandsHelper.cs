using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The flame of a held torch. It goes out while the player is under water.</summary>
public sealed class TorchInHandsHelper : Component
{
    public const string FlameEffect = "HeldTorch";

    /// <summary>Seconds between two water tests.</summary>
    const float _checkFrequency = 0.25f;

    SceneObject _particles = null!;
    PlayerEntity? _player;

    public void Init(PlayerEntity player) => _player = player;

    internal void AddFlame(Transform tip)
    {
        _particles = LoopingEffect.Load(FlameEffect).Create();
        _particles.Transform.SetParent(tip, keepWorldTransform: false);
    }

    protected override void OnEnable() => StartRoutine(CheckWater());

    IEnumerator CheckWater()
    {
        var wait = Wait.Seconds(_checkFrequency);
        while (true)
        {
            yield return wait;
            _particles.SetActive(_player is not { stateData.isUnderwater: true });
        }
    }
}
