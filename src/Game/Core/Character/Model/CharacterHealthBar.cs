namespace Tamberlyn.Game;

/// <summary>The health bar over a villager or bot. It is hidden with the name labels, and at zero health.</summary>
public sealed class CharacterHealthBar : Component
{
    static readonly Vector3 offset = new(0, 1.84f, 0);

    AgentHealthBar bar = null!;
    Func<float> getFraction = null!;

    /// <param name="parent">Its origin is at the feet.</param>
    /// <param name="getFraction">Returns the health, from 0 to 1.</param>
    public static CharacterHealthBar Build(Transform parent, Func<float> getFraction)
    {
        var healthBar = parent.SceneObject.Add<CharacterHealthBar>();
        (healthBar.bar, healthBar.getFraction) = (new AgentHealthBar(parent, offset, Vector3.One), getFraction);
        return healthBar;
    }

    protected override void OnFrame()
    {
        var fraction = getFraction();
        bar.Update(fraction, fraction > 0 && !CharacterSystem.HideCharacterNicks);
    }
}
