/*
 * Lays out a crafting window and fills the panel for the selected recipe. Build creates the
 * controls once and stores them in the menu's data; BuildControls runs last, so that an override
 * can rely on all of them. From then on SelectEntry calls FillInputOutputUI for each new selection
 * and each rebuild of the list, and it rewrites the same slots and labels. Stock and level come
 * from the crafting rules, and the panel only displays them.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The window's layout, and the panel that shows the selected recipe.</summary>
public abstract partial class CraftMenuBase
{
    /// <summary>
    /// Seven by four makes 28 cells, the same number as MinCellCount, which decides when a list is
    /// short enough to keep a fixed order. Change them together.
    /// </summary>
    const int Columns = 7, Rows = 4;
    const float ScrollBarWidth = 28, PanelWidth = 500, Gap = 24, OutputSize = 112;
    const float CellStep = CraftEntry.Size + InventoryMenuBase.CellSpacing, ListHeight = Rows * CellStep;

    static readonly Color MissingTint = new(1, 0.42f, 0.38f);

    /// <summary>Builds the window hidden.</summary>
    public static T Build<T>(Transform parent, Inventory inventory, QuickBar quickbar, Equipment equipment, PlayerInterface? hub) where T : CraftMenuBase, new()
    {
        var listWidth = Columns * CellStep + ScrollBarWidth;
        var (root, window) = SlotWindow.Build(parent, typeof(T).Name, static _ => "", listWidth + Gap + PanelWidth);
        // The window has to be inactive at this point, because OnEnable subscribes to the
        // containers, and they are assigned only further down.
        var menu = root.Add<T>();
        var data = menu.data;
        (menu.inventory, menu.quickbar, menu.equipment, menu.hub) = (inventory, quickbar, equipment, hub);
        data.titleText = window.Title.Localize(menu.Title);

        var top = Ui.Row(window.Content.Transform).Transform;
        data.leftPanel = Ui.Row(top, InventoryMenuBase.CellSpacing, name: "Tabs").Transform;
        Ui.Space(top);
        var showAll = Ui.Toggle(top, "", data.showAllRecipes, onChange: hub is null ? menu.ShowAllRecipesToggle : hub.ShowAllRecipesToggle).Named("ShowAll");
        showAll.Caption().Localize(static texts => texts.showAllRecipes);
        showAll.Rect.SetLayoutSize(340).Stretch(0, 0);

        var middle = Ui.Row(window.Content.Transform, Gap).Transform;
        data.craftList = Ui.ScrollGrid(middle, new(CraftEntry.Size), Columns, InventoryMenuBase.CellSpacing);
        data.craftList.Rect.SetLayoutSize(listWidth, ListHeight);
        menu.BuildRecipePanel(middle);

        var bottom = SlotWindow.AddBottomRow(window);
        data.leftButton = SlotWindow.AddBottomButton(bottom, "Equipment", "hudEquipment", () => hub?.ShowEquipment(), static texts => texts.equipment);
        Ui.Space(bottom);
        data.bottomQuickBar = QuickbarMenuBase.Build(bottom, quickbar);
        Ui.Space(bottom);
        data.rightButton = SlotWindow.AddBottomButton(bottom, "OwnInventory", "hudInventory", () => hub?.ShowInventory(), static texts => texts.inventory);
        menu.BuildControls();
        return menu;
    }

    /// <summary>Adds a station's own controls.</summary>
    protected virtual void BuildControls() { }

    void BuildRecipePanel(Transform parent)
    {
        var card = Ui.Card(parent, "Recipe");
        card.Rect.SetLayoutSize(PanelWidth, ListHeight);
        var column = card.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 8, new Padding(18));

        var product = Ui.Row(card.Transform, 16).Transform;
        data.output = SlotEntry.Build(product, OutputSize).Named("Output");
        data.craftParticles = Ui.Rect(data.output.Transform, "Particles").SceneObject.Add<CraftParticles>();
        var texts = Ui.Column(product, spacing: 0);
        // What is left beside the output cell: 500 - 112 - 52 = 336, where 52 is the row's spacing
        // of 16 plus the padding of 18 on both sides.
        texts.Rect.SetLayoutSize(PanelWidth - OutputSize - 52);
        data.outputTitle = Ui.Label(texts.Transform, color: Theme.Current.gold);
        data.outputTitle.Bold = true;
        data.outputDescription = Ui.Hint(texts.Transform);
        data.carriedCount = SlotWindow.AddCarriedCount(texts.Transform);

        (data.inputs, data.inputTitles) = (new SlotEntry[CraftData.IngredientsPerSet], new Text[CraftData.IngredientsPerSet]);
        for (var i = 0; i < CraftData.IngredientsPerSet; i++)
        {
            var row = Ui.Row(card.Transform, 16).Transform;
            data.inputs[i] = SlotEntry.Build(row, InventoryMenuBase.CellSize).Named($"Input{i + 1}");
            data.inputTitles[i] = Ui.Label(row);
            data.inputTitles[i].AutoSize = true;
            data.inputTitles[i].Rect.SetLayoutSize(height: InventoryMenuBase.CellSize).Stretch(height: 0);
        }
        Ui.Space(card.Transform);
        GameUi.Hint(card.Transform, static texts => texts.holdRepeatHint).Alignment = TextAnchor.MiddleCenter;
        data.createButton = HoldRepeat.Add(GameUi.Button(card.Transform, "Create", static texts => texts.create, kind: ButtonKind.Primary), OnClickCreateButton, RepeatCreate);
    }

    /// <summary>Shows the set that a craft would consume, or else the one that the player is closest to.</summary>
    void FillInputOutputUI(CraftEntry? entry)
    {
        var recipe = entry?.data;
        var product = recipe?.outputItem;
        // Counted anew instead of read from the cell's recipeId, since the stock may have changed.
        // Without a complete set setIndex is 0, which is replaced below by the closest set.
        var hasIngredients = IsCanCraft(recipe, out var setIndex);
        var isAvailable = hasIngredients && IsLevelEnough(recipe);
        if (!hasIngredients && recipe is not null)
            setIndex = FindClosestSet(recipe);
        ShowSlot(data.output, product, recipe?.outputCount ?? 0, isAvailable, recipe?.enchantment ?? 0);
        data.outputTitle.Localize(texts => product?.GetTranslatedTitle() ?? texts.chooseRecipe);
        var obstacle = recipe is null || hasIngredients ? null : FindObstacle(recipe);
        // The first reason that applies wins: an obstacle, then the level, then the plain
        // description. Merely lacking ingredients leaves the description in place, as the tinted
        // slots below show it.
        data.outputDescription.Localize(texts => recipe is null ? ""
            : obstacle is not null ? $"<color=#ff8a7a>{obstacle(texts)}</color>"
            : !IsLevelEnough(recipe) ? $"<color=#ff8a7a>{string.Format(CultureInfo.InvariantCulture, texts.craftNotEnoughLevelMessage, recipe.levelCraft)}</color>"
            : product!.GetTranslatedDescription(recipe.enchantment).Replace("\\n", " · "));
        data.carriedCount.Transform.Parent!.SceneObject.SetActive(product is not null);
        // Enchanted pieces are left out unless the menu's allowSearchEnchanted is true, as
        // CountHeld serves the ingredient check too.
        data.carriedCount.Value = product is null ? "" : $"{CountHeld(product)}";
        for (var i = 0; i < CraftData.IngredientsPerSet; i++)
        {
            var (ingredient, count) = (recipe?.inputs[setIndex].inputItems[i], recipe?.inputs[setIndex].inputCounts[i] ?? 0);
            // Without a recipe the count is 0, which any stock would satisfy, so the null check
            // keeps an empty slot from passing as held.
            var isHeld = ingredient is not null && CountHeld(ingredient) >= count;
            ShowSlot(data.inputs[i], ingredient, count, isHeld, enchantment: 0);
            data.inputTitles[i].Color = isHeld ? Theme.Current.text : Theme.Current.textMuted;
            var choices = ingredient is null ? [] : isHeld ? [(ingredient, count)] : FindChoices(recipe!, setIndex, i);
            // The slot already shows the count of the set on display, so a number appears only
            // where a substitute needs another one: with 1 of A on show and 2 of B as the
            // alternative, the label reads "A / 2 × B".
            data.inputTitles[i].Localize(_ => string.Join(" / ", choices.Select(choice => $"{(choice.Count == count ? "" : $"{choice.Count}\u00A0×\u00A0")}{choice.Data.GetTranslatedTitle()}")));
        }
        // It stays clickable, because a click explains what is missing.
        (data.createButton.SceneObject.Get<CanvasGroup>() ?? data.createButton.SceneObject.Add<CanvasGroup>()).Alpha = isAvailable ? 1 : 0.4f;
    }

    /// <summary>An ingredient of the set, and what could replace it while the other one stays the same.</summary>
    static (BaseData Data, int Count)[] FindChoices(CraftData recipe, int setIndex, int position)
    {
        // 1 - position is the other of the positions 0 and 1, so this relies on two ingredients
        // per set. With the sets A + C, B + C and A + D, position 0 of the first gives A and B;
        // the third is left out because its other ingredient differs. False sorts before true,
        // which puts the shown set first.
        var shown = recipe.inputs[setIndex];
        return [.. from set in recipe.inputs
                   where set.inputItems[1 - position] == shown.inputItems[1 - position] && set.inputItems[position] is not null
                   orderby set != shown
                   select (set.inputItems[position]!, set.inputCounts[position])];
    }

    /// <summary>
    /// The slot made here exists only for display. The enchantment reaches only a SlotItem; null
    /// content empties the cell and is not tinted.
    /// </summary>
    static void ShowSlot(SlotEntry cell, BaseData? content, int count, bool isAvailable, int enchantment)
    {
        var slot = content is null ? null : SlotProvider.Create(content, count);
        (slot as SlotItem)?.enchantment = enchantment;
        cell.SetSlot(slot);
        cell.durabilityGO.SetActive(false);
        if (content is not null && !isAvailable)
            cell.backgroundImage.Color = MissingTint;
    }
}
