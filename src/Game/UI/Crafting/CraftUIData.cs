namespace Tamberlyn.Game;

/// <summary>The controls of a crafting window.</summary>
public sealed class CraftUIData
{
    public Text titleText = null!;

    /// <summary>The tab strip; empty in a window without tabs.</summary>
    public Transform leftPanel = null!;
    public ScrollView craftList = null!;
    public SlotEntry output = null!;
    public SlotEntry[] inputs = [];
    public Text outputTitle = null!;
    public Text outputDescription = null!;

    /// <summary>How many of the product the player carries.</summary>
    public Text carriedCount = null!;

    /// <summary>The name of each ingredient.</summary>
    public Text[] inputTitles = [];
    public CraftParticles craftParticles = null!;
    public Button createButton = null!;
    public bool showAllRecipes = true;
    public QuickbarMenuBase bottomQuickBar = null!;
    public Button leftButton = null!;
    public Button rightButton = null!;
}
