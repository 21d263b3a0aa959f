using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The treasure chest in the lobby. It rattles now and then, and a click on it opens the lucky box.</summary>
public sealed class ChestEntity : Component
{
    public const string ModelPath = "Models/Figures/treasureChest";

    public Animator? animator;

    // In seconds.
    public int animationDelayTime = 2;
    public int animationRepeatTime = 6;

    public event Action? onClickEvent;

    public static ChestEntity Build(Transform parent)
    {
        var root = new SceneObject(nameof(ChestEntity), parent);
        root.SetActive(false);
        var chest = root.Add<ChestEntity>();
        chest.animator = Assets.Load<FigureModel>(ModelPath)!.Build(root.Transform).Animator;
        root.SetActive(true);
        return chest;
    }

    /// <summary>Called by the lobby's button over the chest, so that open windows block the click like any other.</summary>
    public void OnClick()
    {
        AudioManager.Instance.PlaySound(GameDataBase.Instance.chestRewardSound);
        onClickEvent?.Invoke();
    }

    protected override void OnEnable()
    {
        if (animator.Exists())
            StartRoutine(Animate(animator));
    }

    protected override void OnDisable() => StopAllRoutines();

    IEnumerator Animate(Animator target)
    {
        yield return Wait.UnscaledSeconds(animationDelayTime);
        while (true)
        {
            target.SetTrigger("Idle");
            yield return Wait.UnscaledSeconds(animationRepeatTime);
        }
    }
}
